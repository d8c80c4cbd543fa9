namespace Packer;

/// <summary>Levels: boards drawn as rows of symbols.</summary>
[Unbuilt("the format of levels")]
sealed class Levels : Kind
{
    public override string Folder => "levels";

    public override void Make(Job job) => throw job.Files[0].Error(1, "Levels cannot be packed yet.");
}
