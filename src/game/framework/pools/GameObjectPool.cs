namespace WqKit;

/// <summary>The instances of one template. Those that are idle are its children; the one given back last is taken first.</summary>
public class GameObjectPool : Component
{
    readonly Stack<PooledObj> _stack = [];

    public PoolPlace place { get; private set; }

    /// <summary>The template's path, by which it is asked for.</summary>
    public string path { get; private set; } = "";

    PooledObj _template;

    /// <summary>How many instances it ever made.</summary>
    public int countAll { get; private set; }
    public int countInactive => _stack.Count;
    public int countActive => countAll - countInactive;

    internal void Init(string path, PooledObj template) => (this.path, _template, place) = (path, template, template.place);

    public void PreLoad(int count)
    {
        for (; count > 0; count--) Release(CreateOneInstance());
    }

    public PooledObj CreateOneInstance()
    {
        var made = _template.Object.Clone(Object).Get<PooledObj>()!;
        made.Object.SetActive(true);
        if (made is { cachedSpineAnim.Length: 0, cachedParticles.Length: 0 }) made.UpdateCache();
        made.pool = this;
        countAll++;
        return made;
    }

    public PooledObj Get()
    {
        while (_stack.TryPop(out var idle))
        {
            if (idle == null) continue;
            idle.Get();
            return idle;
        }
        return CreateOneInstance();
    }

    public void Release(PooledObj? element)
    {
        if (element is null) WqDebug.LogError("pool you want to release is null");
        else if (element.isInPool)
            WqDebug.LogError("GameObject Pool Error. Trying to destroy object that is already released to pool(This means you released the same pooled object more than one time!):" + element.Object.Name);
        else if (element.Object == null) WqDebug.LogError("pool gameobject you want to release is null:" + element.Object!.Name);
        else
        {
            element.Object.SetActive(false);
            element.Object.SetParent(Object, false);
            element.Release();
            element.timesGivenBack++;
            _stack.Push(element);
        }
    }

    /// <summary>Gives back every child that is in use.</summary>
    public void RecycleActiveChild()
    {
        for (var i = Object.Children.Count - 1; i >= 0; i--)
            if (Object.Children[i] is { ActiveSelf: true } child) Release(child.Get<PooledObj>());
    }

    /// <summary>Keeps no more idle instances than this; below 1 the pool itself goes. Those in use are left alone.</summary>
    public void CutOff(int count)
    {
        if (count < 1) Object.Destroy();
        while (_stack.Count > Math.Max(count, 0)) _stack.Pop().Alive()?.Object.Destroy();
    }
}
