namespace Brisklume;

/// <summary>Lies beside the game for the makers. They choose a thing that they see, and try out what it can wear and do.</summary>
public sealed class SkeletonAnimationTest : Component
{
    /// <summary>An animation begins from how the thing stands, with nothing else running, or from how it was drawn.</summary>
    static readonly string[] Ways = ["Anim_", "Anim_Clear_", "Anim_Pose_"];

    const float PauseAtEnd = 1;

    /// <summary>Lies over the game while a thing is being chosen, which then doesn't hear of it.</summary>
    public SceneObject ground;
    public Text title;

    /// <summary>Only there when something is chosen.</summary>
    public SceneObject trials;

    /// <summary>The first button; the others are copies of it.</summary>
    public Button button;

    readonly List<SceneObject> _buttons = [];
    SceneObject? _thing;
    Action _putBack = static () => { };
    int _way;

    protected override void OnCreate()
    {
        PointerListener.Of(ground).Clicked += _ => Choose(Find(Input.Pointer));
        Choose(null);
    }

    /// <summary>What is seen there: a thing or person of the map, a piece on the board, or a part of the interface.</summary>
    SceneObject? Find(Vector2 screen)
    {
        ground.SetActive(false);
        var hit = PointerHit.Find(screen);
        if (hit.Object?.GetInParents<Grid>() is not { } board) return (hit.Object?.GetInParents<MapObject>() ?? (Component?)hit.Object?.GetInParents<Control>())?.Object ?? hit.Object;
        var at = LevelController.current!.gridsHolder!.ToLocal(hit.Point);
        return board.model.GetActiveCellAt((int)MathF.Round(at.Y), (int)MathF.Round(at.X)) is not { } cell ? null
            : (board.GetObstacle(cell.obstacle) ?? board.GetElement(cell.element) ?? board.GetAddition(cell.addition))?.Object;
    }

    /// <summary>Without one the next click chooses.</summary>
    public void Choose(SceneObject? thing)
    {
        _thing = thing;
        if (thing != null)
        {
            var rest = (thing.LocalPosition, thing.LocalAngles, thing.LocalScale);
            _putBack = () =>
            {
                if (thing != null) (thing.LocalPosition, thing.LocalAngles, thing.LocalScale) = rest;
            };
        }
        ground.SetActive(thing == null);
        trials.SetActive(thing != null);
        title.Content = thing?.Path ?? "Click on a thing";
        ShowButtons();
    }

    public void OnChooseClick() => Choose(null);
    public void OnClose() => Object.Destroy();

    void ShowButtons()
    {
        foreach (var old in _buttons)
        {
            old.SetActive(false);
            old.Destroy();
        }
        _buttons.Clear();
        if (_thing == null) return;
        foreach (var (text, press) in Trials(_thing))
            _buttons.Add(MakersView.AddButton(button, text, () =>
            {
                // Pieces of a board come and go.
                if (_thing == null) Choose(null);
                else press();
            }));
    }

    IEnumerable<(string Text, Action Press)> Trials(SceneObject thing)
    {
        yield return ("How: " + Ways[_way], () =>
        {
            _way = (_way + 1) % Ways.Length;
            ShowButtons();
        });
        if (thing.Get<MapEnviromentObject>() is { MapObjectItem: { } item } furniture)
        {
            foreach (var look in Enumerable.Range(-item.activeTasks.Count, item.activeTasks.Count).Concat(SkinConfig.Current.GetItems(item.skinId).Select(static skin => skin.index)).Append(0).Distinct())
                yield return ($"Skin_{look}", () => furniture.SetSkin(look));
            foreach (var motion in new[] { "shake", "change" }) yield return ("Anim_" + motion, () => furniture.PlayAnim(motion));
        }
        if (thing.GetInChildren<Skeleton>() is { } skeleton)
        {
            foreach (var skin in skeleton.Skins) yield return ("Skin_" + skin, () => skeleton.Skin = skin);
            foreach (var animation in skeleton.Animations) yield return (Ways[_way] + animation, () => Play(thing, skeleton, animation));
            yield return ("ClearTracks", skeleton.ClearTracks);
            yield return ("SetEmptyAnimations", () => skeleton.Rest(1));
            yield return ("SetToSetupPose", skeleton.SetToSetupPose);
        }
        if (thing.GetInChildren<Animator>() is { } animator)
            foreach (var state in animator.States) yield return ("State_" + state.Name, () => animator.Play(state.Name));
        if (thing.GetInChildren<UITextLanguage>() is { } label) yield return ("TextCheck", () => Check(label));
        yield return ("LifeCycleTest", () => thing.GetOrAdd<LifeCycleTest>());
        yield return ("Show / hide", () => thing.SetActive(!thing.ActiveSelf));
        yield return ("Put back", _putBack);
        foreach (var curve in Assets.FindAll<SceneObject>("CurveTemplate").Select(static curve => curve.Name).Order(StringComparer.Ordinal)) yield return ("Curve_" + curve, () => Move(thing, curve));
    }

    void Play(SceneObject thing, Skeleton skeleton, string animation)
    {
        if (_way == 0 && thing.Get<MapObject>() is { } known)
        {
            // People do something else otherwise.
            known.PlayAnim(animation);
            return;
        }
        if (_way == 2) skeleton.SetToSetupPose();
        if (_way > 0) skeleton.ClearTracks();
        skeleton.Play(animation);
    }

    static void Check(UITextLanguage label)
    {
        var shown = label.textStr;
        var tall = TextCheck.CheckText(label.text, label.langKey + label.langKeyTail);
        label.textStr = shown;
        Cheat.Note(tall.Count == 0 ? $"{label.langKey} fits in all languages" : $"too tall: {string.Join('\n', tall)}");
    }

    void Move(SceneObject thing, string name)
    {
        _putBack();
        if (AssetUtility.CreateCurveTemplate(name) is not { } curve) return;
        var way = thing.Rect == null ? 1 : Picture.PixelsPerUnit;
        (curve.target, curve.info.distanceX, curve.info.distanceY) = (thing, way, way);
        // Also when another thing has been chosen, or the trial has been closed.
        var putBack = _putBack;
        curve.endCallBack = () => GameManager.Instance!.After(PauseAtEnd, putBack);
        curve.isExecute = true;
    }
}
