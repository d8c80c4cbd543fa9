namespace Brisklume;

/// <summary>The number on an alarm clock.</summary>
[Unbuilt("digits that flip when the number changes")]
public sealed class AlarmClockNumber : Component
{
    /// <summary>A single digit, and the two of a larger number.</summary>
    public Skeleton dan = null!, fu1 = null!, fu2 = null!;

    public void Init(int number)
    {
        var two = number > 9;
        dan.Object.SetActive(!two);
        fu1.Object.SetActive(two);
        fu2.Object.SetActive(two);
        dan.Skin = fu2.Skin = $"{number % 10}";
        fu1.Skin = $"{number / 10}";
    }
}
