/// <summary>Base of tests with all that ships with the game to look at and to hear.</summary>
public abstract class ContentTest : StageTest
{
    readonly IAssetSource[] _content = Assets.MountContent();

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
        GC.SuppressFinalize(this);
    }
}
