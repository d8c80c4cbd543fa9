using WqKit;

namespace Brisklume;

/// <summary>What has changed about a target, for those who show it.</summary>
public sealed record TargetModelChangeInfo(TargetModel targetModel, int changeValue, bool showAnim);

/// <summary>Something begins to fly to a target from this place of the world.</summary>
public sealed record TargetModelInstantChangeInfo(Vector2 flySource);

/// <summary>A level target while the level is played.</summary>
public sealed class TargetModel(TargetConfig conf)
{
    public ItemType type => conf.type;
    public int subType => conf.subType;
    public ElementColor color => conf.color;
    public bool countsBlows => conf.blows;
    public string resource => conf.GetResourceURL();

    public int numReq { get; private set; } = conf.num;
    public int numElim { get; private set; }

    /// <summary>Counted, but nothing is on its way to the bar to tell it.</summary>
    int _untold;

    /// <summary>What is asked for follows the board.</summary>
    public bool isDynamic => conf.num == 0;
    public bool isComplete => numElim >= numReq;

    public int GetRemainNum() => Math.Max(0, numReq - numElim);
    public void SetCheatWin() => numElim = numReq;

    /// <summary>Whether a thing counts for it. Some kinds count in every colour.</summary>
    public bool EqualItem(ItemType type, int subType, ElementColor color) =>
        type == conf.type && subType == conf.subType
        && (type == ItemType.Collection || color == conf.color || type == ItemType.Element && (ElementType)subType is ElementType.MusicNote
            or ElementType.Climber or ElementType.Alternater or ElementType.Mushroom or ElementType.Clock or ElementType.MarkedJelly or ElementType.Lollipop);

    /// <summary>Blockers that spread or vanish change what is asked for.</summary>
    public void AddNumReq(int num)
    {
        if (!isDynamic) return;
        numReq += num;
        Tell(num);
    }

    public void AddNumElim(int num)
    {
        var wasComplete = isComplete;
        numElim += num;
        _untold += num;
        if (isComplete && !wasComplete) ModelBinder.OnPropChanged(nameof(ModelPropKey.LevelTargetSatisfied), this);
    }

    /// <summary>Something sets out for the bar, which will count it there. Whether it was still to be told.</summary>
    public bool Carry()
    {
        if (_untold <= 0) return false;
        _untold--;
        return true;
    }

    /// <summary>It is carried on by something else.</summary>
    public void PutDown() => _untold++;

    void Tell(int change) => ModelBinder.OnPropChanged(nameof(ModelPropKey.LevelTargets), new TargetModelChangeInfo(this, change, false));

    public override string ToString() => $"type:{type} Color:{color} Rest:{GetRemainNum()} Res:{resource}";
}
