namespace Packer;

/// <summary>The scenes of the story, a file for each area: each is a name with its list of steps, whose members are those of <c>CutsceneStep</c>.</summary>
sealed class CutsceneFiles : Kind
{
    public override string Folder => "scenes";
    public override string Code => base.Code + ComponentTypes.Stamp;

    public override void Make(Job job)
    {
        foreach (var (name, key, steps) in job.Files[0].Yaml.Members)
        {
            var scene = Node.Made(key, [("Cutscene", Node.Made(key, [("steps", steps)]))]);
            TemplateWriter.Write(job, $"Assets/Art/AbResources/Cutscence/{job.Files[0].Name}/{name}", key, TemplateObject.Read(name, scene, static use => throw use.Error("A scene uses no templates.")));
        }
    }
}
