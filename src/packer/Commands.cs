/*
 * Finds the command named by the first word and runs it with the words behind it, which the
 * command takes out of Arguments one after the other. The command's own result becomes that of
 * Run; besides, 2 stands for wrong usage and 1 for content or files that fail. A missing word
 * shows only when the command asks for it, as a UsageException, which Run answers with that
 * command's usage.
 */
using System.Globalization;

namespace Packer;

record Command(string Name, string Usage, string Does, Func<Arguments, int> Run);

/// <summary>What the packer can be asked to do. A new command is one more line in the list.</summary>
static class Commands
{
    static readonly Command[] All =
    [
        new("pack", "CONTENT OUT", "makes what the game loads from the folder CONTENT", a => Packing.Run(a.Next("CONTENT"), a.Next("OUT"))),
        new("draw", "FILE.svg OUT [--id ID] [--scale N] [--without ID,ID...]", "draws a picture, or one group of it, as PNG, or as an icon in all sizes if OUT ends with .ico", DrawCommand.Run),
        new("pages", "BUNDLE FOLDER", "writes the texture pages of a bundle as PNGs", PagesCommand.Run),
        new("listen", "FILE.yaml OUT", "plays a score into the WAV file OUT, or all effects of a file into the folder OUT", ListenCommand.Run),
        new("strip", "SKELETON ANIMATION OUT.png [--skin SKIN] [--frames N] [--size PIXELS] [--for SECONDS]",
            "draws an animation as a row of pictures, from what was packed last; several animations and skeletons go into rows: a,b", StripCommand.Run),
    ];

    public static int Run(string[] args)
    {
        // Without any words the name sought is null, which no command has, so the list is shown.
        var command = Array.Find(All, c => c.Name == args.FirstOrDefault());
        if (command == null)
        {
            Console.Error.WriteLine("Usage:");
            foreach (var c in All) Console.Error.WriteLine($"  {c.Name} {c.Usage}\n      {c.Does}");
            return 2;
        }
        try
        {
            return command.Run(new(args[1..]));
        }
        catch (UsageException e)
        {
            Console.Error.WriteLine($"{e.Message}\nUsage: {command.Name} {command.Usage}");
            return 2;
        }
        catch (Exception e) when (e is ContentException or IOException or UnauthorizedAccessException)
        {
            // Only the message is shown, as a ContentException already names file and line in it.
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}

sealed class UsageException(string message) : Exception(message);

/// <summary>The words behind a command's name: plain ones in order, and options as "--name value".</summary>
sealed class Arguments(string[] words)
{
    readonly List<string> _left = [.. words];

    public string Next(string what)
    {
        // Skips words that begin with "--" but not their values: from "--id x a.svg" it would take
        // "x" if the option were still there.
        var at = _left.FindIndex(w => !w.StartsWith("--"));
        if (at < 0) throw new UsageException($"{what} is missing.");
        var word = _left[at];
        _left.RemoveAt(at);
        return word;
    }

    /// <summary>Takes the options first, then the plain words.</summary>
    public string? Option(string name)
    {
        var at = _left.IndexOf("--" + name);
        if (at < 0) return null;
        if (at + 1 == _left.Count) throw new UsageException($"--{name} needs a value.");
        var value = _left[at + 1];
        // Name and value go together, so that Next can't meet either.
        _left.RemoveRange(at, 2);
        return value;
    }

    /// <summary>
    /// The invariant culture reads "0.5" as a half whatever the system's language. Only a missing
    /// option gives the fallback; a malformed number throws.
    /// </summary>
    public float Number(string name, float otherwise) => Option(name) is not { } text ? otherwise
        : float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number
        : throw new UsageException($"--{name} needs a number.");
}
