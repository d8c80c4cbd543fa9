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
    public string resource => conf.GetResourceURL();

    public int numReq { get; private set; } = conf.num;
    public int numElim { get; private set; }

    /// <summary>How many of them the counter has seen arrive.</summary>
    public int NumFlyArrived { get; set; }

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
        numElim += num;
        // Nothing flies from cotton candy to the counter, which else would tell it.
        if (type == ItemType.Element && subType == (int)ElementType.CottonCandy) Tell(-num);
    }

    void Tell(int change) => ModelBinder.OnPropChanged(nameof(ModelPropKey.LevelTargets), new TargetModelChangeInfo(this, change, false));

    public override string ToString() => $"type:{type} Color:{color} Rest:{GetRemainNum()} Res:{resource}";
}
