/*
 * Renders a YAML file to 16-bit stereo WAV: a root with "form" is one score and goes to the target
 * file, while any other root is a set of effects, each saved under its own name in the target
 * folder.
 */
using System.Runtime.InteropServices;

namespace Packer;

/// <summary>Writes a clip as a WAV file, as the game would play it.</summary>
static class ListenCommand
{
    public static int Run(Arguments arguments)
    {
        var (file, target) = (Path.GetFullPath(arguments.Next("FILE.yaml")), arguments.Next("OUT"));
        var root = Node.Read(file, File.ReadAllBytes(file));
        if (root["form"] != null)
        {
            Save(target, new Score(root).Play());
            return 0;
        }
        Directory.CreateDirectory(target);
        // A slash in a name would point into a subfolder, so "a/b" becomes "a+b.wav".
        Parallel.ForEach(root.Members, effect => Save(Path.Combine(target, effect.Name.Replace('/', '+') + ".wav"), Sounds.Play(root, effect.Value)));
        return 0;
    }

    static void Save(string file, Wave wave)
    {
        var samples = new short[wave.Frames * 2];
        // Samples must lie between -1 and 1 to fit: 0.7 becomes 22936.
        for (var i = 0; i < wave.Frames; i++)
            (samples[2 * i], samples[2 * i + 1]) = ((short)(wave.Left[i] * short.MaxValue), (short)(wave.Right[i] * short.MaxValue));
        var data = MemoryMarshal.AsBytes<short>(samples);
        using var writer = new BinaryWriter(File.Create(file));
        writer.Write("RIFF"u8);
        // Counts all bytes after this field: 36 of header, then the samples.
        writer.Write(36 + data.Length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(Wave.Rate);
        writer.Write(Wave.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(data.Length);
        writer.Write(data);
    }
}
