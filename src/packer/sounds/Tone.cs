namespace Packer;

/// <summary>One note or stroke that an instrument is asked for.</summary>
/// <param name="At">When, in frames.</param>
/// <param name="Pitch">In semitones, 69 being 440 Hz. Instruments without a pitch are tuned by it: 60 is how they are.</param>
/// <param name="Frames">How long it is held.</param>
/// <param name="Force">From 0 to 1 and a little above: louder and brighter.</param>
/// <param name="Pan">From -1, left, to 1, right.</param>
/// <param name="Glide">Semitones that it climbs until its end.</param>
readonly record struct Tone(int At, float Pitch, int Frames, float Force, float Pan, Random Chance, float Glide = 0)
{
    public float Hertz => ToHertz(Pitch);
    public float Seconds => (float)Frames / Wave.Rate;

    public float LeftGain => MathF.Cos((Pan + 1) * MathF.PI / 4);
    public float RightGain => MathF.Sin((Pan + 1) * MathF.PI / 4);

    public static float ToHertz(float pitch) => 440 * MathF.Pow(2, (pitch - 69) / 12);
}

/// <summary>Makes tones heard.</summary>
abstract class Instrument
{
    /// <summary>The pitch of drums, blocks and noises, which are struck whatever the chord is; 0 for what plays notes.</summary>
    public float Hertz { get; init; }

    public bool HasNotes => Hertz == 0;

    /// <summary>Drums, too, can be tuned: away from c4, where they are as they are.</summary>
    protected float PitchOf(in Tone tone) => HasNotes ? tone.Hertz : Hertz * MathF.Pow(2, (tone.Pitch - 60) / 12);

    public abstract void Play(in Tone tone, Wave to);
}
