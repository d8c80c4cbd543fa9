using Brisklume;

namespace WqKit;

/// <summary>Lets objects fly along named curves: pieces and rewards on their way to where they are counted.</summary>
public sealed class AnimCurveManager : Component
{
    public static readonly string[] Names =
    [
        "ItemFlyCurve1", "ItemFlyCurve2", "CollectionFlyCurve", "CollectionFlyCurve1", "ThrowFlyCurve", "starFlyCurve", "Plus5FlyCurve",
        "GoldFlyCurve", "GoldFlyCurve1", "PopcornFlyCurve", "MusicBalloonFlyCurve", "ChandelierFlyCurve", "CandlelabraCurue",
        "UmbrellaFlyCurve", "TableFlyCurve", "KeyCurve", "DoorFlyCurve", "LampFlyCurve", "LawnmowerCollectJellyCurve", "StatueFlyCurve",
        "TelephoneFlyCurve",
    ];

    /// <summary>The one created last.</summary>
    public static AnimCurveManager? Current { get; private set; }

    static AnimCurveManager() => Runner.Resetting += static () => Current = null;

    readonly Dictionary<string, AnimCurveTemplate> _animCurves = [];

    protected override void OnCreate()
    {
        Current = this;
        foreach (var name in Names) RegisterAnimCurveTemplate(name);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }

    public void RegisterAnimCurveTemplate(string name)
    {
        if (AssetUtility.InstantiatePrefab("Popup/" + name) is not { } made) return;
        made.SetParent(Object);
        if (made.Get<AnimCurveTemplate>() is { } template) _animCurves[name] = template;
        else WqDebug.LogError($"Popup/{name} has no curves.");
    }

    /// <summary>Begins a flight. Without such a curve it is over at once: somebody may wait for its end.</summary>
    public void CurveFlyTo(AnimCurveInfo info, string name)
    {
        if (_animCurves.TryGetValue(name, out var template))
        {
            template.AddInfo(info);
            return;
        }
        WqDebug.LogError("cantFind " + name);
        info.endCallBack.Tell();
    }
}
