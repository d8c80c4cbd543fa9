using WqKit;

namespace Brisklume;

/// <summary>The older way to fill a board, still used for what comes out of gifts.</summary>
public sealed class GeneratorModel(GeneratorConfig conf)
{
    const int MAX_RECURSION = 3;

    int _lastColorIndex = -1;
    bool _createdThisRound;

    public int generatorId => conf.generatorId;
    public bool isGift => conf.isGift;

    /// <summary>A new piece, or none now.</summary>
    public ElementModel? GenerateElement()
    {
        var step = Engine.Instance.round.step;
        if (!IsDue(step)) return null;
        var weights = conf.elements.ConvertAll(static e => AI.Instance!.CanGenerateType(e.type) ? e.weight : 0);
        if (weights.TrueForAll(static w => w == 0)) return null;

        var kind = conf.elements[MathUtil.RandomByWeight(weights)];
        int[] colors = [.. kind.colorWeights];
        if (kind.type == ElementType.MusicNote) AI.Instance!.CanGenerateMusic(colors);
        _lastColorIndex = GenRandomColor(colors);
        AI.Instance!.RecodeCreate(kind.type, step);
        var hp = kind.type == ElementType.FireWork || kind is { type: ElementType.Bomb, subType: (int)BombType.Square } ? 2 : 1;
        return new(kind.type, kind.subType, (ElementColor)(_lastColorIndex + 1), hp);
    }

    /// <summary>In a loop it makes one piece in each of its rounds.</summary>
    bool IsDue(int step)
    {
        if (conf.loopRound <= 0) return true;
        var round = step >= conf.loopStart && (step - conf.loopStart) % conf.loopRound == 0;
        var due = round && !_createdThisRound;
        _createdThisRound = round;
        return due;
    }

    /// <summary>Mostly another colour than the last time.</summary>
    int GenRandomColor(int[] weights)
    {
        for (var depth = 0; ; depth++)
        {
            var color = MathUtil.RandomByWeight(weights);
            if (color != _lastColorIndex || depth > MAX_RECURSION || Rng.Range(-10, 10) > 5) return color;
        }
    }
}
