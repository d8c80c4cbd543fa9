/*
 * Checks each skeleton under Pieces/ in the shipped bundles against what the board needs from its
 * animations. Pieces collects the names from the bundle files, and the test runs once for each,
 * playing the animations and measuring what is painted at the end.
 */
namespace PackerTests;

/// <summary>What the board relies on, in the pieces as they were packed.</summary>
public class PieceTests : ContentTest
{
    public static TheoryData<string> Pieces => new(
        from file in Directory.EnumerateFiles(Folders.Content, "*.ab", SearchOption.AllDirectories)
        from asset in ReadContents(file)
        where asset.Type == nameof(SkeletonData) && asset.Path.StartsWith("Pieces/")
        select asset.Path);

    static List<(string Type, string Path)> ReadContents(string file)
    {
        using var bundle = new Bundle(file);
        // Copied into a list before the bundle is closed.
        return [.. bundle.Contents];
    }

    [Theory]
    [MemberData(nameof(Pieces))]
    public void Loops_close_landings_end_at_rest_and_what_breaks_is_gone(string name)
    {
        var piece = new SceneObject("piece").Add<Skeleton>();
        piece.Data = Assets.Find<SkeletonData>(name);
        // Taken before anything plays; the body must be back at exactly this place when each of
        // the four animations ends.
        var rest = piece.Bone("body")!.Value;
        foreach (var animation in (string[])["still", "hint", "shake", "land"])
        {
            var entry = piece.Play(animation);
            Assert.True(entry != null, $"{animation} is missing");
            entry.Time = entry.Length;
            Assert.True(piece.Bone("body") == rest, $"{animation} does not end as it began");
        }
        Assert.True(piece.Has("fall"));

        var (camera, list) = (new SceneObject("camera").Add<Camera>(), new DrawList());
        Painter.Paint(camera, list);
        // Without this, a piece that never draws anything would pass the check after "break".
        Assert.NotEqual(0, list.Vertices.Length);
        piece.Play("break");
        piece.Advance(piece.Length("break"));
        Painter.Paint(camera, list);
        Assert.Equal(0, VisibleArea(list));
    }

    /// <summary>
    /// Four vertices make a quad; the cross product of two edges at its first corner is its area,
    /// so 2 by 3 gives 6. Alpha isn't looked at.
    /// </summary>
    static float VisibleArea(DrawList list)
    {
        var area = 0f;
        for (var i = 0; i < list.Vertices.Length; i += 4)
            area += Vector3.Cross(list.Vertices[i + 1].Position - list.Vertices[i].Position, list.Vertices[i + 3].Position - list.Vertices[i].Position).Length();
        return area;
    }
}
