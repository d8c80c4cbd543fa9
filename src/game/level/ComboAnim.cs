using WqKit;

namespace Brisklume;

/// <summary>A word of praise that pops up after a long cascade.</summary>
public sealed class ComboAnim : Component
{
    const float animTimeLength = 1.633f, WordSize = 74;

    /// <summary>Room for the word, in units of the world.</summary>
    const float WordWidth = 4;

    /// <summary>How many words there are for each size.</summary>
    static readonly Dictionary<string, int> Variants = new() { ["small"] = 5, ["middle"] = 4, ["big"] = 2 };

    public Animator animator;

    /// <summary>What the word stands on, and the light around it.</summary>
    public Skeleton bg, effect;
    public Text wordText;

    /// <summary>Nobody hears the same word twice running.</summary>
    int _last;

    /// <summary>Shows one of the words of a size, or the one of this name. How long it stays.</summary>
    public float ShowEffect(string name)
    {
        Object.SetActive(true);
        bg.Skin = name;
        if (Variants.TryGetValue(name, out var count)) name = $"{name}_{(_last = (_last + 1 + Rng.OfLooks.Next(count - 1)) % count) + 1}";
        WqDebug.Log("[zqv]Combo Spine Correct!");
        (wordText.Content, wordText.Size) = (LangConfig.Current.GetLangByKey("rewardtext." + name), WordSize);
        wordText.Size = WordSize * MathF.Min(1, WordWidth / wordText.Preferred().X);
        animator.Play("RewardText");
        bg.Play("show");
        effect.Play("show");
        SoundManager.Combo(name);
        Object.StopAllActions();
        Object.RunActions(new WqDelayTime(animTimeLength), new WqCallFunc(Hide));
        return animTimeLength;
    }

    public void Hide() => Object.SetActive(false);
}
