using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Brisklume;

namespace WqKit;

/// <summary>Rows of reward icons that fly to their places, and small helpers for texts and lists.</summary>
public static partial class MiscUtils
{
    /// <summary>More rewards than this stand in two rows.</summary>
    const int RowLength = 4, UpperRowLength = 3;

    /// <summary>Places in a row, as shares of the screen; heights as shares of its shorter side, so that rows stay together.</summary>
    const float RowDistance = 0.1f, IconDistance = 0.15f, Lift = 0.05f;

    const float FlightTime = 1.2f, FlightInterval = 0.1f, ArrivalTime = 0.9f, ArrivalEffectTime = 2;

    static Vector2 _resolution;

    static MiscUtils() => Runner.Resetting += static () => _resolution = default;

    /// <summary>The size of the interface in design pixels. It changes with the shape of the window.</summary>
    public static Vector2 ScreenResolution
    {
        get
        {
            if (Scenes.FindObject("UI")?.Rect is { } rect) _resolution = rect.Size;
            return _resolution;
        }
    }

    // ---- rewards

    /// <summary>Shows rewards in one or two rows and calls back when all have landed. Returns their icons.</summary>
    public static List<SceneObject> CreateGiftRewards(IReadOnlyList<SystemAwardItem> rewards, SceneObject parent, SceneObject? target = null, Action? callback = null)
    {
        if (rewards.Count <= RowLength) return CreateOneLineGiftRewards(rewards, parent, target, 0, callback);
        var upper = CreateOneLineGiftRewards([.. rewards.Take(UpperRowLength)], parent, target, RowDistance, null);
        return [.. upper, .. CreateOneLineGiftRewards([.. rewards.Skip(UpperRowLength)], parent, target, -RowDistance, callback)];
    }

    public static List<SceneObject> CreateOneLineGiftRewards(
        IReadOnlyList<SystemAwardItem> rewards, SceneObject parent, SceneObject? target, float verticalOffset, Action? callback)
    {
        var icons = new List<SceneObject>();
        foreach (var reward in rewards)
        {
            if (AssetUtility.CreateRewardItem(reward, parent) is not { } icon) continue;
            icon.LocalScale = reward.type == SysteItemType.Skin ? new(2, 2, 1) : Vector3.One;
            icon.SetActive(false);
            icons.Add(icon);
        }
        DelayCreateRewardItem(icons, parent, target, verticalOffset, FlightTime, FlightInterval);
        if (callback != null && parent != null)
            parent.RunActions(new WqDelayTime(rewards.Count * FlightInterval + FlightTime), new WqCallFunc(callback));
        return icons;
    }

    /// <summary>Lets the icons of a row fly to their places, one after another.</summary>
    public static void DelayCreateRewardItem(
        List<SceneObject> icons, SceneObject parent, SceneObject? target, float verticalOffset, float flightTime, float interval)
    {
        var screen = ScreenResolution;
        var middle = (icons.Count - 1) / 2f;
        for (var i = 0; i < icons.Count; i++)
        {
            var place = new Vector3(screen.X * IconDistance * (i - middle), MathF.Min(screen.X, screen.Y) * (verticalOffset + Lift), 0);
            if (target != null) place += target.LocalPosition - parent.LocalPosition;
            var icon = icons[i];
            if (i == 0) FlyGiftReward(icon, place, flightTime);
            else parent.RunActions(new WqDelayTime(i * interval), new WqCallFunc(() => FlyGiftReward(icon, place, flightTime)));
        }
    }

    /// <summary>Lets an icon fly this far, with a trail behind it, and sparkle as it arrives.</summary>
    public static void FlyGiftReward(SceneObject icon, Vector3 distance, float time)
    {
        if (icon == null) return;
        icon.SetActive(true);
        var trail = CreateParticle(icon, icon.GetInChildren<FlyProp>()?.customParticle);
        icon.RunActions(new WqDelayTime(ArrivalTime), new WqCallFunc(() =>
        {
            if (trail != null) ObjectPool.PoolDestroy(trail);
            CreateParticle(icon, "Effects/Particle/Gold/arrived_reward").RunActions(new WqDelayTime(ArrivalEffectTime), new WqDestroy(0));
        }));
        Fly(icon, distance, "Deduvuze_nei_FlyCurve", time, null);
    }

    /// <summary>Something on a canvas flies along a curve to a place in the world.</summary>
    public static void FlyTo(SceneObject thing, Vector3 target, string curveName, float seconds, Action arrived) =>
        Fly(thing, thing.Parent!.ToLocal(target) - thing.LocalPosition, curveName, seconds, arrived);

    static void Fly(SceneObject thing, Vector3 way, string curveName, float seconds, Action? arrived)
    {
        if (AssetUtility.CreateCurveTemplate(curveName) is not { } curve)
        {
            arrived?.Invoke();
            return;
        }
        curve.target = thing;
        (curve.info.duration, curve.info.distanceX, curve.info.distanceY) = (seconds, way.X, way.Y);
        curve.endCallBack = curve.interruptCallBack = arrived;
        curve.isExecute = true;
    }

    /// <summary>Puts a new effect on an object.</summary>
    public static SceneObject? CreateParticle(SceneObject target, string? path)
    {
        if (AssetUtility.InstantiatePrefab(path) is not { } effect) return null;
        effect.SetParent(target, false);
        effect.LocalPosition = Vector3.Zero;
        EffectController.TrailRendererBugFix(effect);
        return effect;
    }

    // ---- texts and lists

    /// <summary>Puts characters in place of codes such as \U0001F600. What is no character stays as it is.</summary>
    public static string DecodeUTF16(string text) => CharacterCode().Replace(text, match =>
        int.TryParse(match.Groups["Value"].ValueSpan, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var code) && Rune.IsValid(code)
            ? new Rune(code).ToString() : match.Value);

    [GeneratedRegex(@"\\U(?<Value>[a-zA-Z0-9]{8})")]
    private static partial Regex CharacterCode();

    public static string GetArrayString<T>(T[] array) => string.Join(',', array);

    /// <summary>Splits a list into a larger front and a smaller back; one of fewer than three stays out of both.</summary>
    public static void SplitListByTow<T>(List<T>? list, out List<T> front, out List<T> back)
    {
        (front, back) = ([], []);
        if (list is not { Count: > 2 }) return;
        var half = list.Count / 2 + 1;
        (front, back) = (list[..half], list[half..]);
    }

    /// <summary>Seconds; 0 for an animation that isn't there.</summary>
    public static float SpineAnimationTime(Skeleton skeleton, string animation) => skeleton.Length(animation);
}
