namespace Stage;

/// <summary>A source of many small pictures: sparks, drops, petals.</summary>
public sealed class Particles : Drawable
{
    /// <summary>Whether new ones come.</summary>
    [Runtime] public bool Emitting = true;

    /// <summary>Multiplies the size that new ones start with.</summary>
    public float StartSize = 1;

    /// <summary>No more are coming and the last has gone.</summary>
    public bool Stopped => throw new NotImplementedException();

    /// <summary>Begins anew.</summary>
    public void Play() => throw new NotImplementedException();

    /// <summary>No new ones; those that fly may end their way.</summary>
    public void Stop() => throw new NotImplementedException();

    /// <summary>Removes all at once.</summary>
    public void Clear() => throw new NotImplementedException();

    protected override void Draw(DrawList list) => throw new NotImplementedException();
}
