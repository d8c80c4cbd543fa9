/*
 * Turns the instrument names that scores and effects use into ready-made players. The vowels at
 * the top are lists of formants that the sung entries of the table refer to, and Singer builds the
 * solo voices from them. Find is the way in: it looks a name up and returns the one shared object
 * behind it, whose Play a Line then calls for each of its tones. Static fields are filled from top
 * to bottom, so the vowels must stay above the table: below it they would still be null while it
 * is built, and Held would sing plain harmonics without a vowel or any error.
 */
using static Packer.Held;
using static Packer.Struck;

namespace Packer;

/// <summary>Everything that scores and effects can play. All are toy-sized: soft onsets, little above 10 kHz, short or gentle tails.</summary>
static class Instruments
{
    /// <summary>
    /// Each entry is a middle in hertz, a width and a level, which Held.Openness adds up as level /
    /// (1 + (distance / width)²). So a harmonic at 890 Hz, 140 above the first middle of Ah, gets 1
    /// / (1 + 1) = 0.5 from that range, and a little more from its neighbours. The lowest range
    /// must come first, because only the first is lifted to the pitch of a high note: for a note of
    /// 600 Hz the 320 of Ooh becomes 600, so that its fundamental still passes fully. A width must
    /// not be 0, as it divides.
    /// </summary>
    static readonly Formant[] Ooh = [new(320, 90, 1), new(800, 110, 0.25f), new(2300, 200, 0.04f)],
        Ah = [new(750, 140, 1), new(1150, 140, 0.6f), new(2600, 220, 0.12f)],
        Oh = [new(450, 110, 1), new(850, 120, 0.5f), new(2500, 220, 0.06f)],
        Eh = [new(530, 110, 1), new(1750, 180, 0.4f), new(2500, 220, 0.15f)],
        Ee = [new(290, 80, 1), new(2150, 200, 0.3f), new(2900, 240, 0.16f)];

    /// <summary>
    /// Keys are matched exactly, and a key written twice would silently keep the later entry. What
    /// an entry leaves out takes the default of its class, so a Held without vibrato must say so
    /// with 0 cents, or it trembles by 10. A Noise without Fade, such as wind, lasts as long as its
    /// tone. EndHertz counts as a ratio to Hertz: wind ends 620 / 420 = 1.48 times above where it
    /// began, whatever its pitch. Held players spread evenly to both sides: the five of choir, at
    /// 18 cents, stand at -18, -9, 0, 9 and 18.
    /// </summary>
    static readonly Dictionary<string, Instrument> All = new()
    {
        // bars and tines
        ["marimba"] = new Struck
        {
            Partials = [new(1, 1, 1), new(3.93f, 0.24f, 0.3f), new(9.6f, 0.09f, 0.12f)],
            Ring = 0.85f, LowRing = 0.75f, Attack = 0.003f, Softness = 0.25f, Width = 0.12f, Knock = (0.2f, 1100, 0.016f),
        },
        ["xylophone"] = new Struck
        {
            Partials = [new(1, 1, 1), new(3, 0.3f, 0.35f), new(6.2f, 0.1f, 0.15f)],
            Ring = 0.45f, Attack = 0.0015f, Softness = 0.25f, Width = 0.12f, Knock = (0.16f, 1800, 0.012f),
        },
        ["vibraphone"] = new Struck
        {
            Partials = [new(1, 1, 1), new(4, 0.12f, 0.4f), new(9.9f, 0.025f, 0.12f)],
            Ring = 3, Attack = 0.004f, Softness = 0.3f, Beating = 5, Width = 0.3f, Damping = 0.35f, Knock = (0.05f, 900, 0.015f),
        },
        ["music box"] = new Struck
        {
            Partials = [new(1, 1, 1), new(2, 0.1f, 0.7f), new(3.01f, 0.06f, 0.5f), new(6.27f, 0.07f, 0.12f)],
            Ring = 1.9f, LowRing = 0.45f, Attack = 0.0015f, Softness = 0.2f, Beating = 3, Width = 0.35f, Knock = (0.05f, 3200, 0.008f),
        },
        ["kalimba"] = new Struck
        {
            Partials = [new(1, 1, 1), new(2, 0.07f, 0.5f), new(5.3f, 0.16f, 0.12f), new(8.1f, 0.06f, 0.08f)],
            Ring = 1.2f, LowRing = 0.6f, Attack = 0.002f, Softness = 0.25f, Width = 0.2f, Knock = (0.2f, 700, 0.024f),
        },
        ["celesta"] = new Struck
        {
            Partials = [new(1, 1, 1), new(2.02f, 0.12f, 0.6f), new(4.1f, 0.1f, 0.3f), new(7.6f, 0.025f, 0.12f)],
            Ring = 1.5f, Attack = 0.003f, Softness = 0.3f, Beating = 2, Width = 0.25f, Knock = (0.04f, 1500, 0.01f),
        },
        ["glockenspiel"] = new Struck
        {
            Partials = [new(1, 1, 1), new(2.76f, 0.22f, 0.5f), new(5.4f, 0.08f, 0.25f)],
            Ring = 1.8f, LowRing = 0.4f, Attack = 0.001f, Softness = 0.2f, Beating = 2, Width = 0.3f, Knock = (0.03f, 4000, 0.006f),
        },
        ["chimes"] = new Struck
        {
            Partials = [new(1, 1, 1), new(2.4f, 0.35f, 0.7f), new(3.9f, 0.18f, 0.5f), new(5.6f, 0.08f, 0.35f)],
            Ring = 2.6f, LowRing = 0.3f, Attack = 0.002f, Beating = 4, Width = 0.6f,
        },
        ["toy piano"] = new Struck
        {
            Partials = [new(1, 1, 1), new(2.9f, 0.3f, 0.5f), new(5.2f, 0.14f, 0.25f), new(8.3f, 0.05f, 0.12f)],
            Ring = 0.9f, Attack = 0.002f, Softness = 0.3f, Beating = 6, Width = 0.2f, Knock = (0.1f, 1100, 0.015f),
        },
        ["steel drum"] = new Struck
        {
            Partials = [new(1, 1, 1), new(2.003f, 0.55f, 0.75f), new(3.01f, 0.2f, 0.45f), new(4.02f, 0.13f, 0.35f), new(5.1f, 0.08f, 0.25f), new(6.3f, 0.05f, 0.2f)],
            Ring = 0.8f, LowRing = 0.5f, Attack = 0.007f, Softness = 0.3f, Beating = 7, Width = 0.2f, Knock = (0.05f, 900, 0.015f),
        },

        // strings
        ["pizzicato"] = new Struck
        {
            Partials = String(12, 0.22f, 0.95f, 0.4f),
            Ring = 0.42f, LowRing = 0.5f, Attack = 0.004f, Softness = 0.1f, Beating = 9, Width = 0.4f, Knock = (0.05f, 500, 0.02f),
        },
        ["harp"] = new Struck
        {
            Partials = String(14, 0.4f, 1.15f, 0.32f),
            Ring = 1.8f, LowRing = 0.7f, Attack = 0.003f, Softness = 0.1f, Width = 0.25f, Knock = (0.03f, 700, 0.015f),
        },
        ["guitar"] = new Struck
        {
            Partials = String(16, 0.18f, 1, 0.28f),
            Ring = 1.5f, LowRing = 0.6f, Attack = 0.002f, Softness = 0.1f, Width = 0.15f, Damping = 0.25f, Knock = (0.06f, 600, 0.02f),
        },
        ["ukulele"] = new Struck
        {
            Partials = String(14, 0.24f, 1, 0.35f),
            Ring = 0.75f, LowRing = 0.4f, Attack = 0.002f, Softness = 0.08f, Width = 0.15f, Damping = 0.2f, Knock = (0.07f, 900, 0.015f),
        },
        ["banjo"] = new Struck
        {
            Partials = String(16, 0.12f, 0.95f, 0.25f),
            Ring = 0.4f, LowRing = 0.3f, Attack = 0.0015f, Softness = 0.06f, Width = 0.15f, Knock = (0.1f, 1400, 0.012f),
        },
        ["bass"] = new Struck
        {
            Partials = String(10, 0.27f, 1.1f, 0.4f),
            Ring = 0.55f, LowRing = 0.5f, Attack = 0.006f, Softness = 0.15f, Width = 0, Damping = 0.12f, Knock = (0.06f, 250, 0.03f),
        },

        // what is blown, bowed or sung
        ["flute"] = new Held { Harmonics = [1, 0.32f, 0.14f, 0.05f, 0.02f], Attack = 0.07f, Release = 0.1f, Breath = 0.05f, Vibrato = (14, 5.1f), Scoop = 25 },
        ["recorder"] = new Held { Harmonics = [1, 0.08f, 0.16f, 0.03f, 0.03f], Attack = 0.035f, Release = 0.07f, Breath = 0.04f, Vibrato = (7, 5.4f), Scoop = 15 },
        ["whistle"] = new Held { Harmonics = [1, 0.03f, 0.015f], Attack = 0.05f, Release = 0.08f, Breath = 0.06f, Vibrato = (18, 5.6f), Scoop = 60 },
        ["clarinet"] = new Held { Harmonics = [1, 0.04f, 0.45f, 0.05f, 0.2f, 0.04f, 0.09f, 0.02f, 0.03f], Attack = 0.05f, Release = 0.08f, Breath = 0.015f, Vibrato = (5, 4.8f), Scoop = 10 },
        ["accordion"] = new Held
        {
            Harmonics = [1, 0.6f, 0.42f, 0.3f, 0.2f, 0.13f, 0.08f, 0.05f, 0.03f],
            Attack = 0.05f, Release = 0.09f, Players = (3, 14), Width = 0.35f, Vibrato = (0, 5), Sinking = 0.1f,
        },
        ["toy trumpet"] = new Held { Harmonics = [0.8f, 1, 0.85f, 0.6f, 0.38f, 0.22f, 0.12f, 0.06f, 0.03f], Attack = 0.03f, Release = 0.07f, Players = (2, 8), Width = 0.15f, Vibrato = (8, 5.2f), Scoop = 20 },
        ["strings"] = new Held
        {
            Harmonics = [1, 0.55f, 0.36f, 0.24f, 0.16f, 0.1f, 0.06f, 0.04f, 0.025f, 0.015f],
            Attack = 0.22f, Release = 0.4f, Players = (5, 16), Width = 0.8f, Vibrato = (9, 5.4f), Sinking = 0.1f,
        },
        ["choir"] = new Held
        {
            Harmonics = [1, 0.8f, 0.7f, 0.6f, 0.5f, 0.42f, 0.36f, 0.3f, 0.25f, 0.2f, 0.16f, 0.12f],
            Vowel = Ooh, Attack = 0.25f, Release = 0.45f, Players = (5, 18), Width = 0.8f, Vibrato = (12, 5), Breath = 0.01f, Sinking = 0.1f,
        },
        ["ooh"] = Singer(Ooh, Oh), ["ah"] = Singer(Ah, Ah), ["oh"] = Singer(Oh, Ooh), ["eh"] = Singer(Eh, Eh), ["ee"] = Singer(Ee, Ee),
        ["wow"] = Singer(Ooh, Ah), ["yay"] = Singer(Eh, Ee),

        // drums
        ["kick"] = new Bent { Hertz = 58, From = (2.6f, 0.02f), Fade = 0.26f, Knock = (0.05f, 900, 0.012f) },
        ["conga"] = new Bent { Hertz = 205, From = (1.35f, 0.012f), Fade = 0.24f, Octave = 0.12f, Knock = (0.16f, 700, 0.025f) },
        ["bongo"] = new Bent { Hertz = 390, From = (1.3f, 0.01f), Fade = 0.12f, Octave = 0.15f, Knock = (0.2f, 1300, 0.018f) },
        ["tom"] = new Bent { Hertz = 120, From = (1.6f, 0.03f), Fade = 0.35f, Octave = 0.1f, Knock = (0.1f, 500, 0.03f) },
        ["wood"] = new Struck { Hertz = 785, Partials = [new(1, 1, 1), new(1.7f, 0.5f, 0.7f), new(2.77f, 0.15f, 0.4f)], Ring = 0.07f, LowRing = 0, Softness = 0.3f, Knock = (0.15f, 1500, 0.008f) },
        ["clave"] = new Struck { Hertz = 2090, Partials = [new(1, 1, 1), new(1.9f, 0.2f, 0.5f)], Ring = 0.11f, LowRing = 0, Softness = 0.3f, Attack = 0.001f, Knock = (0.08f, 2500, 0.006f) },
        ["triangle"] = new Struck { Hertz = 2960, Partials = [new(1, 0.5f, 1), new(1.7f, 0.4f, 0.8f), new(2.42f, 0.3f, 0.6f), new(3.19f, 0.12f, 0.5f)], Ring = 1.1f, LowRing = 0, Softness = 0.3f, Beating = 3, Width = 0.4f },
        ["brush"] = new Noise { Hertz = 2900, Sharpness = 0.12f, Attack = 0.006f, Fade = 0.16f },
        ["snare"] = new Noise { Hertz = 1900, Sharpness = 0.1f, Attack = 0.001f, Fade = 0.13f },
        ["stir"] = new Noise { Hertz = 2400, EndHertz = 3800, Sharpness = 0.25f, Attack = 0.14f, Fade = 0.18f },
        ["shaker"] = new Noise { Hertz = 6200, Sharpness = 0.35f, Attack = 0.02f, Fade = 0.05f },
        ["hat"] = new Noise { Hertz = 8200, Sharpness = 0.35f, Attack = 0.001f, Fade = 0.045f },
        ["clap"] = new Noise { Hertz = 1350, Sharpness = 0.45f, Attack = 0.002f, Fade = 0.09f },
        ["snap"] = new Noise { Hertz = 2300, Sharpness = 0.6f, Attack = 0.001f, Fade = 0.05f },
        ["tambourine"] = new Struck
        {
            Hertz = 4730, Partials = [new(1, 0.5f, 1), new(1.31f, 0.6f, 0.9f), new(1.62f, 0.5f, 0.7f), new(2.04f, 0.3f, 0.6f)],
            Ring = 0.12f, LowRing = 0, Softness = 0.3f, Width = 0.4f, Knock = (1.2f, 7000, 0.05f),
        },
        ["cymbal"] = new Noise { Hertz = 7500, EndHertz = 5000, Sharpness = 0.15f, Attack = 0.004f, Fade = 1.3f },

        // outdoors
        ["wind"] = new Noise { Hertz = 420, EndHertz = 620, Sharpness = 0.75f, Attack = 1.6f },
        ["bird"] = new Bent { From = (0.72f, 0.025f), Fade = 0.09f, Attack = 0.012f },

        // for effects
        ["drop"] = new Bent { From = (0.55f, 0.03f), Fade = 0.11f, Octave = 0.08f },
        ["bubble"] = new Bent { From = (0.4f, 0.05f), Fade = 0.14f, Attack = 0.006f },
        ["pop"] = new Bent { From = (0.35f, 0.012f), Fade = 0.05f, Octave = 0.1f, Knock = (0.1f, 1800, 0.006f) },
        ["boing"] = new Bent { From = (1.9f, 0.06f), Fade = 0.4f, Octave = 0.3f },
        ["squeak"] = new Held { Harmonics = [1, 0.25f, 0.1f], Attack = 0.008f, Release = 0.03f, Vibrato = (0, 5) },
        ["thud"] = new Bent { Hertz = 90, From = (2.2f, 0.03f), Fade = 0.3f, Octave = 0.1f, Knock = (0.35f, 380, 0.06f) },
        ["soft"] = new Held { Harmonics = [1, 0.15f, 0.05f], Attack = 0.02f, Release = 0.1f, Vibrato = (0, 5) },
        ["quack"] = new Held
        {
            Harmonics = [1, 0.9f, 0.9f, 0.8f, 0.8f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f, 0.2f, 0.15f],
            Vowel = [new(1100, 160, 1), new(2100, 250, 0.5f)], EndVowel = [new(800, 160, 1), new(1700, 250, 0.35f)],
            Attack = 0.012f, Release = 0.05f, Players = (2, 30), Vibrato = (0, 5), Scoop = 150,
        },
        ["steam whistle"] = new Held { Harmonics = [1, 0.2f, 0.12f, 0.04f], Attack = 0.03f, Release = 0.1f, Breath = 0.25f, Players = (2, 14), Width = 0.2f, Scoop = 120 },
        ["motor"] = new Held
        {
            Harmonics = [1, 0.8f, 0.6f, 0.6f, 0.4f, 0.35f, 0.25f, 0.2f, 0.14f, 0.1f],
            Attack = 0.08f, Release = 0.15f, Players = (3, 35), Width = 0.3f, Vibrato = (25, 13), Sinking = 0,
        },
        ["creak"] = new Held { Harmonics = [1, 0.8f, 0.9f, 0.7f, 0.8f, 0.5f, 0.5f, 0.3f, 0.2f], Vowel = [new(900, 200, 1), new(1900, 250, 0.4f)], Attack = 0.05f, Release = 0.06f, Vibrato = (90, 9) },
        ["hiss"] = new Noise { Hertz = 4500, Sharpness = 0.2f, Attack = 0.01f },
        ["puff"] = new Noise { Hertz = 1500, EndHertz = 900, Sharpness = 0.3f, Attack = 0.008f, Fade = 0.1f },
        ["whoosh"] = new Noise { Hertz = 700, Sharpness = 0.55f, Attack = 0.08f },
        ["breeze"] = new Noise { Hertz = 900, Sharpness = 0.5f, Attack = 0.18f },
        ["blow"] = new Noise { Hertz = 700, EndHertz = 180, Sharpness = 0.2f, Attack = 0.002f, Fade = 0.32f },
        ["rumble"] = new Noise { Hertz = 160, EndHertz = 70, Sharpness = 0.4f, Attack = 0.03f },
        ["rustle"] = new Noise { Hertz = 3600, Sharpness = 0.5f, Attack = 0.0008f, Fade = 0.014f },
        ["crunch"] = new Noise { Hertz = 1700, EndHertz = 900, Sharpness = 0.5f, Attack = 0.0008f, Fade = 0.028f },
    };

    /// <summary>
    /// Makes a small group of three who sing 9 cents below, on and above the note, spread by 0.4 to
    /// both sides. Held blends from the first vowel to the second in step with the written length
    /// of the tone, so halfway through "wow" is half Ooh and half Ah; the same vowel given twice
    /// stays as it is. The scoop starts 45 cents low and shrinks by e^(-30 t), which leaves about 2
    /// cents after a tenth of a second. Harmonics at 16 kHz or above are dropped, so a note of 1200
    /// Hz uses 13 of these 14.
    /// </summary>
    static Held Singer(Formant[] from, Formant[] to) => new()
    {
        Harmonics = [1, 0.85f, 0.75f, 0.66f, 0.58f, 0.5f, 0.43f, 0.37f, 0.31f, 0.26f, 0.21f, 0.17f, 0.13f, 0.1f],
        Vowel = from, EndVowel = to, Attack = 0.04f, Release = 0.12f, Players = (3, 9), Width = 0.4f, Vibrato = (14, 5.5f), Scoop = 45, Breath = 0.02f,
    };

    /// <summary>
    /// Fails on an unknown name instead of falling back to some other sound, and the error is made
    /// by the node that holds the name and lists all keys to choose from. Capitals count: "harp" is
    /// found, "Harp" is not. The result is the object in the table, not a copy, so two lines with
    /// the same name share one instrument. Held and Noise allow this because their Play keeps what
    /// changes during a note, such as phase and filters, in local variables; a new kind of
    /// instrument in the table should do the same.
    /// </summary>
    public static Instrument Find(Node name) =>
        All.TryGetValue(name.String(), out var instrument) ? instrument : throw name.Error($"There is no instrument '{name.Text}'. There are {string.Join(", ", All.Keys)}.");
}
