/*
 * Plays computed sine tones through the mixer and judges the samples that come out by loudness,
 * peak and the step from one sample to the next. Tone builds a clip that packs its samples only
 * when they are asked for, so the Hear that takes a clip first waits for them and then reads. Each
 * read moves the mixer on, so successive calls hear successive stretches of sound. Runner.Advance
 * lets time pass without reading, as when no device is there.
 */
using Packer;

public class SoundTests : StageTest
{
    readonly SceneObject _object;

    public SoundTests() => _object = new("speaker");

    /// <summary>
    /// Both sides get the same samples, so listening to the left one is enough.
    /// </summary>
    static Clip Tone(float seconds, float volume = 0.5f, double pitch = 440)
    {
        var samples = new float[(int)(seconds * Mixer.Rate)];
        for (var i = 0; i < samples.Length; i++) samples[i] = volume * (float)Math.Sin(2 * Math.PI * pitch * i / Mixer.Rate);
        return new(samples.Length, () => SamplePacker.Pack(samples, samples));
    }

    /// <summary>What the left ear hears next.</summary>
    static float[] Hear(double seconds)
    {
        var stereo = new float[(int)(seconds * Mixer.Rate) * 2];
        Mixer.Read(stereo);
        return [.. stereo.Where((_, i) => i % 2 == 0)];
    }

    /// <summary>
    /// Waits at most five seconds, and a damaged clip ends the wait too, since its Data would never
    /// come.
    /// </summary>
    static float[] Hear(Clip clip, double seconds)
    {
        // Asking for the samples begins to load them.
        SpinWait.SpinUntil(() => clip.Data != null || clip.Damaged, 5000);
        return Hear(seconds);
    }

    /// <summary>
    /// Root of the mean square. A sine gives its volume / √2, so 0.5 gives about 0.354, from which
    /// the limits below follow.
    /// </summary>
    static double Loudness(ReadOnlySpan<float> samples)
    {
        var sum = 0.0;
        foreach (var sample in samples) sum += sample * sample;
        return Math.Sqrt(sum / samples.Length);
    }

    /// <summary>
    /// A tone alone moves by at most volume * 2π * pitch / Mixer.Rate between samples; a click
    /// stands out above that.
    /// </summary>
    static float LargestJump(float[] samples)
    {
        var jump = 0f;
        for (var i = 1; i < samples.Length; i++) jump = Math.Max(jump, Math.Abs(samples[i] - samples[i - 1]));
        return jump;
    }

    [Fact]
    public void A_clip_takes_its_time_without_a_device()
    {
        var voice = _object.Add<Voice>();
        voice.Clip = Tone(0.5f);
        voice.Play();
        Runner.Advance(0.45);
        Assert.True(voice.Playing);
        Runner.Advance(0.1);
        Assert.False(voice.Playing);

        voice.Loop = true;
        voice.Play();
        Runner.Advance(0.6);
        // 0.1 seconds into the second round, which therefore ends 0.4 seconds later: between the
        // two checks that follow.
        Assert.True(voice.Playing);
        voice.Loop = false; // plays its second round to the end
        Runner.Advance(0.35);
        Assert.True(voice.Playing);
        Runner.Advance(0.1);
        Assert.False(voice.Playing);

        voice.Play();
        _object.SetActive(false);
        Assert.False(voice.Playing);
    }

    [Fact]
    public void Packed_samples_sound_like_the_original()
    {
        var clip = Tone(0.5f);
        _object.Add<Voice>().PlayOnce(clip);
        var heard = Hear(clip, 0.6);
        // The first sample of a sine is 0 and can't be told from silence, so the search finds the
        // second and steps back one.
        var start = Array.FindIndex(heard, s => s > 0.02f) - 1; // its second sample
        var noise = heard.Skip(start).Take(clip.Frames - 10).Select((s, i) => s - 0.5f * (float)Math.Sin(2 * Math.PI * 440 * i / Mixer.Rate)).ToArray();
        Assert.InRange(Loudness(noise), 0, 0.002);
        Assert.Equal(0, Loudness(heard.AsSpan(start + clip.Frames)));
    }

    /// <summary>
    /// 0.1 seconds hold 44 whole waves of 440 Hz, so end and beginning fit together and any jump
    /// would come from the player. A gap would pull one of the short windows below 0.33.
    /// </summary>
    [Fact]
    public void A_loop_has_neither_gap_nor_click()
    {
        var voice = _object.Add<Voice>();
        (voice.Clip, voice.Loop) = (Tone(0.1f), true);
        voice.Play();
        var heard = Hear(voice.Clip, 1.05)[1000..];
        Assert.InRange(LargestJump(heard), 0, 0.035); // the steepest that a tone of this pitch and loudness gets
        for (var i = 0; i + 480 <= heard.Length; i += 480) Assert.InRange(Loudness(heard.AsSpan(i, 480)), 0.33, 0.38);
    }

    /// <summary>
    /// The pieces are joined in one list so that the jumps where a change falls between two reads
    /// are measured too. Each change is judged by the last 480 samples, when it has had time to
    /// settle: 0.3 * 0.354 = 0.106.
    /// </summary>
    [Fact]
    public void Stops_pauses_and_turns_without_a_click()
    {
        var voice = _object.Add<Voice>();
        (voice.Clip, voice.Loop) = (Tone(1), true);
        voice.Play();
        var heard = Hear(voice.Clip, 0.1).ToList();
        voice.Volume = 0.3f;
        heard.AddRange(Hear(0.1));
        Assert.InRange(Loudness([.. heard[^480..]]), 0.1, 0.11);
        Mixer.Paused = true;
        heard.AddRange(Hear(0.1));
        Assert.Equal(0, Loudness([.. heard[^480..]]));
        Mixer.Paused = false;
        heard.AddRange(Hear(0.1));
        Assert.InRange(Loudness([.. heard[^480..]]), 0.1, 0.11);
        voice.Stop();
        heard.AddRange(Hear(0.2));
        Assert.Equal(0, Loudness([.. heard[^480..]]));
        Assert.InRange(LargestJump([.. heard.Skip(1000)]), 0, 0.035);
    }

    /// <summary>
    /// Ten tones of 0.9 could add up to 9, yet the peak must stay below 1. At the end only the
    /// quiet tone is left and must be back at full strength: 0.2 / √2 = 0.141.
    /// </summary>
    [Fact]
    public void Many_loud_clips_at_once_neither_clip_nor_drown_the_rest()
    {
        var clips = Enumerable.Range(0, 10).Select(i => Tone(0.5f, 0.9f, 300 + i)).ToArray();
        var voice = _object.Add<Voice>();
        var quiet = Tone(3, 0.2f);
        voice.PlayOnce(quiet);
        foreach (var clip in clips) voice.PlayOnce(clip);
        Hear(0.01);
        SpinWait.SpinUntil(() => clips.Append(quiet).All(c => c.Data != null), 5000);
        var heard = Hear(2.5);
        Assert.InRange(heard.Max(MathF.Abs), 0.8, 0.98);
        Assert.InRange(LargestJump(heard), 0, 0.08);
        Assert.InRange(Loudness(heard.AsSpan(heard.Length - 4800)), 0.13, 0.15);
    }

    /// <summary>
    /// The short clips are over within the first half second. What remains is the loop: 0.5 * 0.2 /
    /// √2 = 0.071.
    /// </summary>
    [Fact]
    public void More_clips_than_can_sound_drop_the_oldest_but_no_loop()
    {
        var voice = _object.Add<Voice>();
        (voice.Clip, voice.Loop, voice.Volume) = (Tone(1), true, 0.2f);
        voice.Play();
        for (var i = 0; i < 500; i++) voice.PlayOnce(Tone(0.05f, 0.01f));
        Hear(voice.Clip, 0.5);
        Assert.InRange(Loudness(Hear(0.5)), 0.06, 0.08);
    }

    [Fact]
    public void A_device_that_comes_late_plays_only_what_is_still_on()
    {
        var (voice, stopped) = (_object.Add<Voice>(), _object.Add<Voice>());
        var (over, music) = (Tone(0.3f, 0.9f), Tone(1, 0.2f));
        (voice.Clip, voice.Loop, stopped.Clip, stopped.Loop) = (music, true, over, true);
        voice.Play();
        stopped.Play();
        for (var i = 0; i < 10; i++) voice.PlayOnce(over);
        // Longer than the 0.3 seconds of the loud clip, so its ten plays are over before anyone
        // listens, and only the music's peak of 0.2 may be heard.
        Runner.Advance(0.4);
        stopped.Stop();
        SpinWait.SpinUntil(() => over.Data != null && music.Data != null, 5000);
        Assert.InRange(Hear(0.5).Max(MathF.Abs), 0.19, 0.21);

        voice.PlayOnce(over);
        // Only 0.1 of its 0.3 seconds have gone by, so this time the loud clip is still on.
        Runner.Advance(0.1);
        Assert.InRange(Hear(0.2).Max(MathF.Abs), 0.9, 1);
    }

    [Fact]
    public void A_damaged_clip_costs_only_itself()
    {
        var samples = new float[4800];
        var bad = new Clip(4800, () =>
        {
            var data = SamplePacker.Pack(samples, samples);
            // A single changed bit must be noticed when the samples are loaded.
            data[100] ^= 1;
            return data;
        }) { Name = "Bad" };
        var good = Tone(0.5f);
        var voice = _object.Add<Voice>();
        voice.PlayOnce(bad);
        voice.PlayOnce(good);
        Hear(bad, 0.01);
        Assert.InRange(Loudness(Hear(good, 0.3)), 0.3, 0.4);
        Assert.Contains("Clip Bad cannot be read", Assert.Single(Errors));
    }
}
