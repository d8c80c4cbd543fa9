using WqKit;

namespace Brisklume;

/// <summary>The layers of the interface, lowest first.</summary>
public enum UIHolderType { HUD, Box, Info, Effect }

/// <summary>A part of the interface that exists once.</summary>
public interface UICacheInfo
{
    UIHolderType HolderType { get; }

    /// <summary>It outlives scene changes.</summary>
    bool GlobalCache { get; }
    SceneObject CacheGameObject { get; }
}

/// <summary>
/// The interface of the whole game: its four layers on the canvas of the current scene, the parts that exist once, and
/// the back key. Every scene change takes the layers away, and the next scene brings its canvas.
/// </summary>
public sealed class UIManager : Singleton<UIManager>
{
    static readonly UIHolderType[] createOrderHolders = [UIHolderType.HUD, UIHolderType.Box, UIHolderType.Info, UIHolderType.Effect];
    static readonly UIHolderType[] showOrderHolders = [UIHolderType.HUD, UIHolderType.Box, UIHolderType.Info, UIHolderType.Effect];

    /// <summary>Gives layers and boxes drawing orders of their own. The tree's order does it, so this is off.</summary>
    static readonly bool isOpenUISortingOrderGroup = false;

    /// <summary>Seconds for which the back key is ignored.</summary>
    [Runtime] public float backBlockTime;

    readonly Dictionary<UIHolderType, SceneObject> _holders = [];
    readonly Dictionary<Type, UICacheInfo> _cacheObjects = [];

    /// <summary>What waits here for the next scene is neither seen nor touched.</summary>
    protected override void OnCreate() => Object.Add<Canvas>().Enabled = false;

    // ---- layers

    /// <summary>Binds the canvas that the scene has under the name "UI".</summary>
    public void CreateUIHierarchy() => SetCanvas(Scenes.FindObject("/UI")?.Get<Canvas>());

    /// <summary>Takes a canvas in place of the one before, and brings back what outlived the scene.</summary>
    public void SetCanvas(Canvas? canvas)
    {
        if (canvas == null) return;
        _holders.Clear();
        foreach (var type in createOrderHolders)
        {
            var holder = canvas.Object.Find(type.ToString()) ?? CreateHolder(type, canvas);
            AddUISortingOrderGroup(holder);
            _holders[type] = holder;
        }
        foreach (var type in showOrderHolders) _holders[type].SiblingIndex = int.MaxValue;
        foreach (var cached in _cacheObjects.Values.ToArray()) AddToHolder(cached);
    }

    /// <summary>A layer that fills the canvas. What the canvas held before belongs to the lowest.</summary>
    public SceneObject CreateHolder(UIHolderType type, Canvas canvas)
    {
        var holder = new SceneObject(type.ToString());
        holder.AddRect();
        if (type == UIHolderType.HUD)
            foreach (var child in canvas.Object.Children.ToArray()) child.SetParent(holder, false);
        holder.SetParent(canvas.Object, false);
        holder.Rect!.Fill();
        return holder;
    }

    /// <summary>The scene is about to go: what outlives it moves under the manager.</summary>
    public void ResetUIHierarchy()
    {
        _holders.Clear();
        foreach (var (type, cached) in _cacheObjects.ToArray())
        {
            if (cached.GlobalCache && cached.CacheGameObject.Alive() is { } kept) kept.SetParent(Object, false);
            else _cacheObjects.Remove(type);
        }
    }

    public SceneObject? GetHolderByType(UIHolderType type) => _holders.GetValueOrDefault(type).Alive();

    public void AddToHolder(UIHolderType type, SceneObject? child, bool keepWorld)
    {
        if (GetHolderByType(type) is not { } holder || child == null) return;
        child.SetParent(holder, keepWorld);
        if (type != UIHolderType.Box) return;
        AddUISortingOrderGroup(child);
        UIBoxOverlay.StaticUpdateView();
    }

    public void AddToHolder(UICacheInfo? cached)
    {
        if (cached != null) AddToHolder(cached.HolderType, cached.CacheGameObject, false);
    }

    public static void AddUISortingOrderGroup(SceneObject o)
    {
        if (!isOpenUISortingOrderGroup) return;
        o.GetOrAdd<Canvas>();
        o.GetOrAdd<WqGraphicRaycaster>();
        o.GetOrAdd<UISortingOrder>();
        o.GetOrAdd<UISortingOrderGroup>();
    }

    // ---- parts that exist once

    /// <summary>False when there is one already; the newcomer is then destroyed.</summary>
    public bool AddCacheGameObject<T>(T cached) where T : UICacheInfo
    {
        if (_cacheObjects.TryGetValue(typeof(T), out var known) && known.CacheGameObject.Alive() != null)
        {
            cached.CacheGameObject.Destroy();
            return false;
        }
        _cacheObjects[typeof(T)] = cached;
        AddToHolder(cached);
        return true;
    }

    public T? GetCacheGameObject<T>() where T : class, UICacheInfo => GetCacheGameObject(typeof(T)) as T;

    public UICacheInfo? GetCacheGameObject(Type? type) =>
        type != null && _cacheObjects.TryGetValue(type, out var cached) && cached.CacheGameObject.Alive() != null ? cached : null;

    /// <summary>The part that is registered under the class of this name.</summary>
    public UICacheInfo? GetCacheGameObject(string type)
    {
        foreach (var (known, cached) in _cacheObjects)
            if (known.Name == type) return cached.CacheGameObject.Alive() == null ? null : cached;
        return null;
    }

    /// <summary>The player waits for something, and shall find it done when he comes back from another window. As it is from the start on.</summary>
    public static bool IsLoading { get; private set; } = true;

    static UIManager() => Runner.Resetting += static () => IsLoading = true;

    /// <summary>Boxes and scenes block what lies below by themselves, so there is nothing to be seen of this.</summary>
    public void ShowUILoadingOverlay() => IsLoading = true;
    public void HideUILoadingOverlay() => IsLoading = false;

    // ---- keys

    /// <summary>The loading screen, a call to the server or a film hides everything, so no key may answer what lies below.</summary>
    public static bool IsCovered =>
        LoadingTips.Instance.Alive() is { isLoading: true } || ConnectingServerCanvas.instance is { IsShowing: true } || Cinema.Current != null;

    protected override void OnUpdate()
    {
        if (backBlockTime > 0)
        {
            backBlockTime -= Clock.Delta;
            return;
        }
        if (!Input.Released(Key.Back) || !GameManager.IsInstantiated || GameManager.Instance is not { isLaunched: true } game) return;
        if (game.isLauncherScene && !Launcher.active || IsCovered) return;
        if (TutorManager.isTutorAct)
        {
            TutorManager.Instance!.Skip();
            return;
        }
        if (game.isLevelScene)
        {
            if (LevelController.current.Alive() is not { } level) return;
            if (!EscapeTraverse.CanEscape() && level.CheckQuitLevel()) level.UserChoseQuitLevel();
            return;
        }
        // During a scene there is nothing to close but a box that it shows.
        if (game.isMapScene && CutsceneManager.Current?.Has(CutsceneStartType.Block) == true && UIBoxOverlay.HasBox)
        {
            EscapeTraverse.CanEscape();
            return;
        }
        if (game.isMapScene && (VuzEnvController.current == null || CutsceneManager.Current is not { } scenes || scenes.Has(CutsceneStartType.Block) ||
                                TutorialManager.Current is not { } lessons || lessons.Skip())) return;
        if (!EscapeTraverse.CanEscape()) PopupPanelManager.Current?.ShowQuitGameConfirmBox();
    }
}
