using System.Collections;

namespace Brisklume;

/// <summary>
/// A lesson of the map: it points at something and says a few words. A click at the right place does what it does there, and any click ends it once it
/// can have been read.
/// </summary>
public sealed class Tutorial : Component
{
    /// <summary>What is lit, on a canvas or on the map, and with a sign its thing; nothing happens when there is no such thing.</summary>
    public string _targetPath = "";

    /// <summary>Where in it the player is to press; its middle, if empty.</summary>
    public string _handPath = "";

    /// <summary>It is about something to press, and for so many seconds.</summary>
    public bool showsHand = true;
    public float pressTime = TutoBtn.PRESS_TIME;

    /// <summary>Who speaks, and what.</summary>
    public string npc = "C1", desc = "";

    /// <summary>Seconds in which nothing lies above it until it shows, and in which clicks don't count then: they were meant for what was there before.</summary>
    public float delayShow, clickDelayTime = TutoBtn.ReadTime;

    /// <summary>Seconds after which it ends by itself; -1: never.</summary>
    public float autoFinishTimeLength = -1;

    SceneObject? _target, _pressed;
    TutoBtn? _view;
    float _shownFor;

    /// <summary>The player presses the button that is shown, and needn't read on.</summary>
    bool _isAnswer;

    public bool IsShown => _view.Alive() != null;

    /// <summary>A thing of the map is lit. Whoever sits on it or stands before it would be half dark.</summary>
    public bool ShowsThing => IsShown && _target is { Rect: null };

    internal void Play() => StartRoutine(Show());

    /// <summary>What is listed below it under this name happens now.</summary>
    internal void Execute(string name)
    {
        foreach (var step in Object.Find(name)?.GetAllInChildren<ProjectBaseEvent>() ?? []) step.Execute();
    }

    /// <summary>Another box lies above it than the one to which it belongs, or that one must not be disturbed now: a gift is about to open.</summary>
    static bool IsCovered(SceneObject? thing) => UIBoxOverlay.Top.Alive() is { } top && (thing?.IsBelow(top.Object) != true || MapUIInfo.Current is { uiEventBlocker.Active: true });

    /// <summary>The player sees it, and can use it.</summary>
    static bool IsOffered(SceneObject? thing) => thing is { Active: true } && !IsCovered(thing);

    IEnumerator Show()
    {
        // Others hear of the same event.
        do yield return null;
        while (LoadingTips.Instance.Alive() is { Object.Active: true });
        Execute("StartProjectEvents");
        for (var calm = 0f; calm < delayShow; calm = UIManager.IsCovered || IsCovered(Scenes.FindObject(_targetPath)) ? 0 : calm + Clock.Delta) yield return null;
        if (Scenes.FindObject(_targetPath) is { Rect: null } thing && IsOffered(thing)) yield return LookAt(thing);
        if (Scenes.FindObject(_targetPath) is not { } target || !IsOffered(target) || target.Rect == null && TutoBtn.ShapeOf(target).Count == 0 || AssetUtility.InstantiatePrefab("Tutor/TutorCanvas") is not { } made)
        {
            TutorialManager.Current!.FinishATutorial(this, seen: false);
            yield break;
        }
        (_target, _pressed) = (target, target.Find(_handPath) ?? target);
        made.SetParent(UIManager.Instance!.GetHolderByType(UIHolderType.Effect), keepWorld: false);
        _view = made.Get<TutoBtn>()!;
        _view.Say(npc, desc);
        foreach (var lit in Lit(target)) _view.Light(lit);
        if (showsHand) _view.ShowHand(_pressed, pressTime);
        _view.Show();
        VuzEnvController.current.Alive()?.UpdateOperable();
    }

    static IEnumerable<SceneObject> Lit(SceneObject target) => target.GetInParents<MapFloatingSign>() is { } sign ? [sign.Thing.Object, sign.Object] : [target];

    /// <summary>All of a thing of the map comes into the picture, with room for the words.</summary>
    static IWait LookAt(SceneObject thing)
    {
        const float time = 0.8f;
        if (MapManager.Current?.mapCamera is not { } eye) return Wait.Seconds(0);
        MapFrame? seen = null;
        foreach (var (corner, opposite) in Lit(thing).SelectMany(TutoBtn.ShapeOf).Select(TutoBtn.ReachOf))
        {
            var (a, b) = (eye.WorldToCameraPoint(corner).AsVector2(), eye.WorldToCameraPoint(opposite).AsVector2());
            var drawing = new MapFrame(Vector2.Min(a, b), Vector2.Max(a, b));
            seen = seen?.With(drawing) ?? drawing;
        }
        if (seen is { } all) eye.ViewAll(all, MapCover.Choice, eye.camera.Size, time);
        return Wait.Seconds(time);
    }

    protected override void OnUpdate()
    {
        if (_view.Alive() == null) return;
        _shownFor += Clock.Delta;
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began) _isAnswer = IsOnButton(touch.Position);
            else if (touch.Phase == TouchPhase.Ended && (_isAnswer || _shownFor >= clickDelayTime))
            {
                TutorialManager.Current!.FinishATutorial(this, seen: true);
                return;
            }
        if (!IsOffered(_target.Alive()) || autoFinishTimeLength > 0 && _shownFor > autoFinishTimeLength) Stop();
    }

    bool IsOnButton(Vector2 screen) => _pressed.Alive() is { Rect: not null } button && PointerHit.Find(screen).Object is { } hit && (hit == button || hit.IsBelow(button));

    /// <summary>Nobody has read it who was quicker than that.</summary>
    public void Stop() => TutorialManager.Current!.FinishATutorial(this, seen: _shownFor >= clickDelayTime);

    protected override void OnDestroy() => _view.Alive()?.Object.Destroy();
}
