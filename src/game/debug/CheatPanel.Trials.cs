using System.Collections;
using System.Globalization;

namespace Brisklume;

// Trying out what there is, and taking pictures of it.
public sealed partial class CheatPanel
{
    static CheatLabel[] TrialLabels =>
    [
        new("Capture", CheatPages.All, static scale => { Game.StartRoutine(Capture(ScaleOr1(scale))); }),
        new("Capture Orginal Pic", CheatPages.Map | CheatPages.Level, static text =>
            Game.isMapScene ? OnMap(env => CaptureMap(env.mapCamera, text)) : CaptrueTool.CaptureOrginalPic(Camera.Main!, Camera.Main!.Aspect, ScaleOr1(text))),
        new("Print Order", CheatPages.Map, static _ => OnMap(static _ =>
        {
            EditorMapEnvTools.PrintOrder(MapManager.Current!);
            Close();
            return null;
        })),
        new("Transform Image", CheatPages.Map, static height => OnMap(_ =>
        {
            Open<EditorTransformImage>().Height = float.TryParse(height, CultureInfo.InvariantCulture, out var units) ? units : 0;
            return null;
        })),
        new("Skeleton Animation Test", CheatPages.All, static path => Open<SkeletonAnimationTest>().Choose(path == "" ? null : Scenes.FindObject(path, inactive: true))),
        new("Besize Path Test", CheatPages.All, static _ => Open<BesizePathTest>()),
        new("Test Floor Anim", CheatPages.All, static _ => Open<TestFloorAnim>()),
        new("Test Mouse Event", CheatPages.All, static _ => OnOverlay<TestMouseEvent>()),
        new("Crash For Me", CheatPages.All, static _ => throw new InvalidOperationException("Button press exception")),
    ];

    const float TimeOfShadow = 0.6f;

    /// <summary>The tag of a trial's template.</summary>
    public const string Trial = "Trial";

    /// <summary>Begins a trial over the present scene, in place of another one.</summary>
    static T Open<T>() where T : Component
    {
        Close();
        foreach (var other in Scenes.FindTagged(Trial)) other.Destroy();
        return AssetUtility.InstantiatePrefab("Debug/" + typeof(T).Name)!.Get<T>()!;
    }

    /// <summary>They lie over all boxes, and make way for this one.</summary>
    static void ShowTrials(bool shown)
    {
        foreach (var trial in Scenes.FindTagged(Trial)) trial.GetInChildren<Canvas>()!.Enabled = shown;
    }

    /// <summary>Begins something that goes on over all scenes, or ends it.</summary>
    static string OnOverlay<T>() where T : Component, new()
    {
        if (Cheat.Current is not { } overlay) return "the overlay isn't there";
        if (overlay.Get<T>() is { } known) known.DestroyNow();
        else overlay.Object.Add<T>();
        return OnOrOff(overlay.Get<T>() != null);
    }

    static float ScaleOr1(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var scale) ? scale : 1;

    /// <summary>As the player sees it, when the panel and its shadow have gone.</summary>
    static IEnumerator Capture(float scale)
    {
        Close();
        yield return Wait.UnscaledSeconds(TimeOfShadow);
        Cheat.Note(CaptrueTool.Capture(scale));
    }

    /// <summary>What is seen of the map now, or all of a thing or area. With "all" it is the whole map.</summary>
    static string CaptureMap(MapCamera eye, string what)
    {
        var size = eye.viewSize;
        var whole = what == "all" ? new MapFrame(new(size.viewWidthMin, size.viewHeightMin), new(size.viewWidthMax, size.viewHeightMax)) : MapManager.Current!.FrameOf(what);
        if (whole is not { } frame) return CaptrueTool.CaptureOrginalPic(eye.camera, eye.camera.Aspect, ScaleOr1(what));
        var (shape, kept) = (frame.Size.X / frame.Size.Y, "");
        eye.Glance(frame, shape, () => kept = CaptrueTool.CaptureOrginalPic(eye.camera, shape, 1));
        return kept;
    }
}
