namespace Brisklume;

/// <summary>The number on an alarm clock.</summary>
public sealed class AlarmClockNumber : Component
{
    /// <summary>The moment of a flip at which a digit is seen from its edge.</summary>
    const float Edge = 0.1f;

    /// <summary>A single digit, and the two of a larger number.</summary>
    public Skeleton dan, fu1, fu2;

    int _shown = -1;

    public void Init(int number)
    {
        _shown = number;
        var two = number > 9;
        dan.Object.SetActive(!two);
        fu1.Object.SetActive(two);
        fu2.Object.SetActive(two);
        dan.Skin = fu2.Skin = $"{number % 10}";
        fu1.Skin = $"{number / 10}";
    }

    /// <summary>The digits that change flip over.</summary>
    public void Change(int number)
    {
        var old = _shown;
        if (number / 10 != old / 10 && old > 9) fu1.Play("flip");
        foreach (var units in (ReadOnlySpan<Skeleton>)[dan, fu2])
            if (units.Object.Active) units.Play("flip");
        After(Edge, () => Init(number));
    }

    /// <summary>The clock bursts.</summary>
    public void Hide(float seconds) => After(seconds, () =>
    {
        foreach (var digit in (ReadOnlySpan<Skeleton>)[dan, fu1, fu2]) digit.Object.SetActive(false);
    });
}
