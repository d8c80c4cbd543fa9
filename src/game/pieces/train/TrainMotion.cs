namespace Brisklume;

/// <summary>How a carriage gets over its cells: it gathers speed, and brakes before it stops; into the station it only gets faster.</summary>
readonly record struct TrainMotion
{
    const float Acceleration = 6, ShortWay = 1;

    readonly float _startSpeed, _topSpeed;
    readonly bool _brakes;

    TrainMotion(float length, float startSpeed, float topSpeed, bool brakes)
    {
        (Length, _startSpeed, _topSpeed, _brakes) = (length, startSpeed, topSpeed, brakes);
        Seconds = length <= 0 ? 0 : topSpeed == float.MaxValue
            ? (MathF.Sqrt(startSpeed * startSpeed + 2 * Acceleration * length) - startSpeed) / Acceleration
            : SpeedUp * (brakes ? 2 : 1) + (length - (brakes ? 2 : 1) * SpeedUpWay) / topSpeed;
    }

    /// <summary>Cells.</summary>
    public float Length { get; }
    public float Seconds { get; }

    float SpeedUp => _topSpeed / Acceleration;
    float SpeedUpWay => SpeedUp * _topSpeed / 2;

    /// <param name="stops">It comes to rest; otherwise it goes straight on into the station.</param>
    public static TrainMotion Along(int cells, bool stops) => new(cells, 0, cells <= ShortWay ? 1.5f : 2, stops);

    /// <summary>What follows a way that doesn't stop.</summary>
    public TrainMotion Onwards(float cells) => new(cells, Length > 0 ? _topSpeed : 0, float.MaxValue, false);

    /// <summary>Cells covered so long after the start.</summary>
    public float At(float seconds)
    {
        if (seconds >= Seconds) return Length;
        if (seconds <= 0) return 0;
        if (_topSpeed == float.MaxValue) return _startSpeed * seconds + Acceleration / 2 * seconds * seconds;
        if (seconds < SpeedUp) return Acceleration / 2 * seconds * seconds;
        var left = Seconds - seconds;
        return _brakes && left < SpeedUp ? Length - Acceleration / 2 * left * left : SpeedUpWay + (seconds - SpeedUp) * _topSpeed;
    }
}
