using System.Collections;

namespace Brisklume;

/// <summary>What a won level has brought to a live event, on the reward screen beside or after the star and the coins.</summary>
public abstract class ActivityLvRewardUI : Component
{
    bool _isClicked;

    /// <summary>It is there from the start, and the coins that fly to the player matter to it.</summary>
    public virtual bool IsBesideCoins => false;

    /// <summary>A coin that is worth so much leaves from there.</summary>
    public virtual void FlyOneGold(SceneObject from, int coins) { }

    /// <summary>All that it shows. The screen closes when it has ended.</summary>
    public abstract IEnumerator Show();

    /// <summary>The player clicks somewhere.</summary>
    public void OnClick() => _isClicked = true;

    /// <summary>Until the player clicks, but not for ever.</summary>
    protected IEnumerator WaitForClick(float seconds = 8)
    {
        _isClicked = false;
        for (var left = seconds; left > 0 && !_isClicked; left -= Clock.Delta) yield return null;
    }
}
