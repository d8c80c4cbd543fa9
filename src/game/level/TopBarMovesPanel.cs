namespace Brisklume;

/// <summary>Two large digits that roll when they count up.</summary>
public sealed class TopBarMovesPanel : Component
{
    /// <summary>A level can begin with more.</summary>
    const int Most = 99;

    public Skeleton onesSpine, tensSpine;

    /// <summary>Where the ones stand beside tens; alone they are in the middle.</summary>
    float _besideTens;

    /// <summary>What the tens show with each carry that is still to come.</summary>
    readonly Queue<int> savedTens = [];

    /// <summary>What is shown, or counted up to.</summary>
    public int currentMoves { get; private set; }

    protected override void OnCreate()
    {
        _besideTens = onesSpine.Object.LocalPosition.X;
        onesSpine.Started += OnOnesStarted;
    }

    void ShowTens(bool shown)
    {
        tensSpine.Object.SetActive(shown);
        onesSpine.Object.LocalPosition = onesSpine.Object.LocalPosition with { X = shown ? _besideTens : 0 };
    }

    /// <summary>Shows a number at once.</summary>
    public void SetMoves(int moves)
    {
        if (moves < 0) return;
        currentMoves = Math.Min(moves, Most);
        savedTens.Clear();
        onesSpine.Play($"{currentMoves % 10}");
        ShowTens(currentMoves > 9);
        tensSpine.Play($"{currentMoves / 10}");
    }

    /// <summary>Counts up, digit by digit.</summary>
    public void StartUpdateMovesAnim(int actual)
    {
        actual = Math.Min(actual, Most);
        if (actual <= currentMoves) return;
        var (steps, digit) = (actual - currentMoves, currentMoves % 10);
        currentMoves = actual;
        for (var i = 0; i < steps; i++)
        {
            var next = (digit + 1) % 10;
            if (next == 0) savedTens.Enqueue(actual / 10);
            var roll = $"{digit}_{next}";
            if (i == 0 && onesSpine.Current() is not { Next: not null }) onesSpine.Play(roll);
            else onesSpine.Queue(roll);
            digit = next;
        }
    }

    void OnOnesStarted(TrackEntry entry)
    {
        if (entry.Animation != "9_0" || !savedTens.TryDequeue(out var tens)) return;
        ShowTens(true);
        tensSpine.Play(tens == 1 ? "x_1" : $"{tens - 1}_{tens}");
    }
}
