namespace Packer;

/// <summary>What one instrument plays in a clip.</summary>
/// <param name="Volume">In decibels for the ear: at the same volume a bass and a bell seem equally loud.</param>
/// <param name="Room">How much of it the room answers.</param>
sealed record Line(Instrument Instrument, List<Tone> Tones, float Volume, float Room)
{
    /// <summary>Plays all lines together in a room that rings for so many seconds.</summary>
    public static Wave Play(IEnumerable<Line> lines, float ringing, Func<Wave, float> measure)
    {
        var (dry, sent, wave) = (new Wave(), new Wave(), new Wave());
        foreach (var line in lines)
        {
            wave.Clear();
            foreach (var tone in line.Tones) line.Instrument.Play(tone, wave);
            if (wave.Frames == 0) continue;
            var gain = MathF.Pow(10, (line.Volume - measure(wave)) / 20);
            dry.Add(wave, gain);
            if (line.Room > 0) sent.Add(wave, gain * line.Room);
        }
        if (sent.Frames > 0) dry.Add(new Room(ringing).Answer(sent), 1);
        return dry;
    }
}
