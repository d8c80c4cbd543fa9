/*
 * Turns short texts of scores and effects into waves and checks what can be heard in them. Read
 * parses a score, Play renders it, and Note finds the loudest pitch at a moment, so that
 * expectations are semitones from middle C and not samples. The last two tests go other ways: one
 * compares the loudness of effects, the other writes faulty sources with Write and checks the
 * errors that Pack returns.
 */
using System.Text;
using Packer;

public class SoundFileTests : PackerTest
{
    static Score Read(string text) => new(Node.Read("score.yaml", Encoding.UTF8.GetBytes(text)));

    /// <summary>The loudest of some notes, by their distance from middle C, in a tenth of a second.</summary>
    static int Note(Wave wave, double at, int from = -12, int to = 24) => Enumerable.Range(from, to - from).MaxBy(note =>
    {
        // A Fourier sum for each candidate: only a tone near the candidate's frequency adds up to
        // a large magnitude. A window of 0.1 s tells tones about 10 Hz apart, and the semitone
        // above middle C is about 15.5 Hz away. 'to' itself is not tried.
        var sum = System.Numerics.Complex.Zero;
        for (var i = (int)(at * Wave.Rate); i < (at + 0.1) * Wave.Rate; i++)
            sum += wave.Left[i] * System.Numerics.Complex.Exp(new(0, Math.Tau * i * Tone.ToHertz(60 + note) / Wave.Rate));
        return sum.Magnitude;
    });

    [Fact]
    public void Sections_follow_the_form_and_change_each_other()
    {
        // 120 beats a minute: a bar takes two seconds
        var wave = Read("""
            tempo: 120
            key: D
            loop: true
            form: A B
            parts:
              tune: { play: recorder, room: 0 }
              bass: { play: bass, pattern: 1 5, octave: 3, room: 0, volume: -60 }
            A:
              chords: I | V
              tune: 1 _ 3 5, | 2 (3 4) 5 _
            B: { like: A, tune: { 2: 1' . . 4# } }
            """).Play();
        Assert.Equal(8 * Wave.Rate, wave.Frames);
        (double At, int Note)[] heard = [(0.3, 2), (0.7, 2), (1.2, 6), (1.7, -3), (2.2, 4), (2.6, 6), (2.85, 7), (3.5, 9), (4.3, 2), (6.2, 14), (7.7, 8)];
        // Key D puts 1 at 2, 3 at 6, and 5 with a comma at 9 - 12 = -3. The bracket squeezes 3 and
        // 4 into one beat, hence 2.6 and 2.85. B starts at 4 s with A's first bar; its own second
        // bar gives 1' = 14 and 4# = 8.
        Assert.Equal(heard, heard.Select(h => (h.At, Note(wave, h.At))));
    }

    [Fact]
    public void Patterns_follow_the_chords_also_while_a_note_is_held()
    {
        var wave = Read("""
            tempo: 120
            key: A minor
            form: A B
            parts:
              bass: { play: recorder, pattern: 1 3 5 ., octave: 4, room: 0 }
            A: { chords: i | V7 | VI/3 }
            B: { chords: i iv | i, bass: 1 _ | 1 . }
            """).Play();
        int[] notes = [9, 12, 16, 4, 8, 11, 0, 9, 12]; // Am, E7, F with its C in the bass
        // Bar start, beat and a quarter second to land inside the note: i = 4 gives 2 + 0.5 + 0.25
        // = 2.75 s, the G# (8) of E7.
        Assert.Equal(notes, notes.Select((_, i) => Note(wave, i / 3 * 2 + i % 3 * 0.5 + 0.25, -2, 20)));
        // The held 1 turns from A (9) to D (2) when iv comes in within the bar.
        Assert.Equal([9, 2, 9], new[] { 6.5, 7.5, 8.5 }.Select(at => Note(wave, at, -2, 20)));
    }

    [Fact]
    public void A_loop_rings_on_into_its_beginning()
    {
        // The leading line break lets "loop: true" go in front as a line of its own.
        const string text = "\ntempo: 60\nkey: C\nform: A\nparts: { tune: { play: chimes, room: 1 } }\nA: { chords: I, tune: . . . 1 }";
        var (loop, once) = (Read("loop: true" + text).Play(), Read(text).Play());
        Assert.Equal(4 * Wave.Rate, loop.Frames);
        Assert.True(once.Frames > 5 * Wave.Rate);
        // The note starts only at 3 s, so sound in the first second of the loop can only be the
        // tail that was carried round.
        Assert.Equal(0, once.Left[Wave.Rate / 2], 0.0001f);
        Assert.InRange(loop.Left[..Wave.Rate].ToArray().Max(), 0.01, 1);
        var steepest = Enumerable.Range(1, loop.Frames - 1).Max(i => Math.Abs(loop.Left[i] - loop.Left[i - 1]));
        // The step from the last sample to the first may not exceed the largest step inside, or
        // the seam would click.
        Assert.InRange(Math.Abs(loop.Left[0] - loop.Left[^1]), 0, steepest);
    }

    [Fact]
    public void Effects_are_equally_loud_unless_they_are_told_otherwise()
    {
        var root = Node.Read("effects.yaml", """
            Low: [{ play: kick }]
            High: [{ play: glockenspiel, notes: c7 }]
            Higher: { use: High, up: 12 }
            Soft: { volume: -10, layers: [{ play: clap, times: 9 }] }
            """u8.ToArray());
        var loudness = root.Members.Select(m => Loudness.OfEffect(Sounds.Play(root, m.Value))).ToArray();
        Assert.All(loudness[..3], l => Assert.Equal(loudness[0], l, 0.5f));
        // Volume counts from the common loudness, so -10 lands 10 below the others.
        Assert.Equal(loudness[0] - 10, loudness[3], 0.5f);
    }

    [Fact]
    public void Mistakes_are_told_with_their_line_and_cost_only_their_effect()
    {
        const string head = "key: C\ntempo: 90\nform: A\nparts: { tune: { play: flute } }\n";
        Write("sounds/Bars.yaml", head + "A:\n  chords: I | V\n  tune: 1 2 3 | 4 | 5");
        Write("sounds/Chord.yaml", head + "A: { chords: I | X, tune: 1 | 2 }");
        Write("sounds/Degree.yaml", head + "A: { chords: I, tune: 1 h }");
        Write("sounds/Effects.yaml", "One: [{ play: trombone }]\nTwo: [{ play: flute, notes: h5 }]\nThree: { use: Four }\nGood: [{ play: flute }]");
        Write("sounds/Form.yaml", head.Replace("form: A", "form: A B") + "A: { chords: I }");
        Write("sounds/Group.yaml", head + "A: { chords: I, tune: 1 (2 3 }");
        Write("sounds/Part.yaml", head + "A: { chords: I, tone: 1 }");
        var errors = Pack();
        string[] expected =
        [
            "Bars.yaml(7): error : 'tune' has 3 bars", "Chord.yaml(5): error : 'X' is no chord", "Degree.yaml(5): error : 'h' is no degree",
            "Effects.yaml(1): error : There is no instrument 'trombone'", "Effects.yaml(2): error : 'h' is no note", "Effects.yaml(3): error : There is no effect 'Four'",
            "Form.yaml(3): error : There is no section 'B'", "Group.yaml(5): error : A bracket is not closed", "Part.yaml(5): error : There is no part 'tone'",
        ];
        // The equal count shows that 'Good' and the sound parts of the scores add no errors of
        // their own.
        Assert.Equal(expected.Length, errors.Length);
        Assert.All(expected, e => Assert.Contains(errors, error => error.Contains(e)));
    }
}
