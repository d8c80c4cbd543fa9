namespace Stage;

/// <summary>A sound or a piece of music, as packed from its score.</summary>
public sealed class Clip : Asset
{
    /// <summary>Seconds.</summary>
    public float Length { get; init; }
}

/// <summary>
/// Plays clips from a scene object. One voice carries one clip that can be stopped, looped and turned down, and any number
/// of one-shots. Without a sound device everything takes its time in silence.
/// </summary>
public sealed class Voice : Component
{
    public Clip? Clip;
    public bool Loop;
    public float Volume = 1;

    public bool Playing => throw new NotImplementedException();
    public void Play() => throw new NotImplementedException();
    public void Stop() => throw new NotImplementedException();

    /// <summary>Plays a clip once, over whatever else sounds.</summary>
    public void PlayOnce(Clip clip, float volume = 1) => throw new NotImplementedException();
}
