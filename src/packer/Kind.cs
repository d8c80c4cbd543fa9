namespace Packer;

/// <summary>
/// A kind of content: which files it is written in, and what becomes of them. To add one, derive from this and add it to the list.
/// Jobs run on many threads at once and only when their files have changed: a kind keeps no state and reads files through its job alone.
/// </summary>
abstract class Kind
{
    public static readonly Kind[] All =
    [
        new Sheets(),
        new Pictures(),
        new Tables(),
        new Skeletons(),
        new Templates(),
        new Texts(),
        new Levels(),
        new MapSheets(),
        new Maps(),
        new CutsceneFiles(),
        new Sounds(),
    ];

    /// <summary>The folder below content/, searched to any depth.</summary>
    public abstract string Folder { get; }

    public virtual string Extension => ".yaml";

    /// <summary>Files with the same answer are made by one job; without an answer a file is left alone. Unless said otherwise, each has a job of its own.</summary>
    public virtual string? Group(string file) => file;

    /// <summary>What the results depend on besides the files: the kind's own code. When that changes everything is made anew.</summary>
    public virtual string Code => field ??= CodeStamp.Of(GetType());

    /// <summary>
    /// Makes assets and table entries from the files of the job. What is wrong is thrown or reported with the error that
    /// <see cref="Node.Error"/> makes; it costs only this job.
    /// </summary>
    public abstract void Make(Job job);
}
