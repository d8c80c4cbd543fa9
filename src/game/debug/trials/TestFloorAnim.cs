using System.Collections;
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Lets makers see how copies of any picture lie side by side as a floor. They come in squares that grow from the first one, which lies where one clicks. A lays
/// them anew, and B colours them in the order in which they came.
/// </summary>
public sealed class TestFloorAnim : Component
{
    const int Most = 30;
    const float Pause = 0.1f;

    /// <summary>Lies over the game and takes the clicks.</summary>
    public SceneObject ground;

    /// <summary>The first tile; the others are copies of it.</summary>
    public Image FloorBlock;

    /// <summary>The path of a picture, and how many lie in a row and in how many rows.</summary>
    public InputField picture, size;
    public Text answer;

    readonly List<Image> floorBlocks = [];
    Routine? _colouring;

    public int Count => floorBlocks.Count;

    protected override void OnCreate() => PointerListener.Of(ground).Down += _ =>
    {
        FloorBlock.Object.LocalPosition = new(ground.GetInParents<Canvas>()!.SeenBy!.ToLocal(ground, Input.Pointer), 0);
        Lay();
    };

    public void OnClose() => Object.Destroy();

    protected override void OnUpdate()
    {
        if (Control.Focused is InputField) return;
        if (Input.Pressed(Key.A)) Lay();
        if (Input.Pressed(Key.B)) Colour();
    }

    public void Lay()
    {
        _colouring?.Stop();
        foreach (var tile in floorBlocks) tile.Object.DestroyNow();
        floorBlocks.Clear();
        answer.Content = TryLay() ?? $"{Count} tiles";
    }

    /// <summary>What is wrong with what was typed, or nothing.</summary>
    string? TryLay()
    {
        if (Assets.Find<Picture>(picture.Value) is not { } shown) return $"there is no picture {picture.Value}";
        var numbers = size.Value.Split('x').Select(static text => int.TryParse(text, NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out var number) ? number : 0).ToArray();
        if (numbers is not [> 0 and <= Most and var columns, > 0 and <= Most and var rows]) return $"write 5 x 4 for five in a row and four rows, at most {Most} x {Most}";
        FloorBlock.Picture = shown;
        FloorBlock.SetNativeSize();
        foreach (var (row, column) in InSquares(rows, columns)) Add(row, column);
        WqDebug.Log($"  aa  {Count}");
        return null;
    }

    /// <summary>Each square adds a row from the left, and from there a column back to the first row.</summary>
    public static IEnumerable<(int Row, int Column)> InSquares(int rows, int columns)
    {
        for (var k = 0; k < Math.Max(rows, columns); k++)
        {
            if (k < rows)
                for (var column = 0; column <= Math.Min(k, columns - 1); column++) yield return (k, column);
            if (k < columns)
                for (var row = Math.Min(k, rows) - 1; row >= 0; row--) yield return (row, k);
        }
    }

    void Add(int row, int column)
    {
        var tile = FloorBlock.Object.Clone(FloorBlock.Object.Parent);
        var blockSize = tile.Rect!.Size;
        tile.LocalPosition += new Vector3(column * blockSize.X, row * blockSize.Y, 0);
        floorBlocks.Add(tile.Get<Image>()!);
    }

    public void Colour()
    {
        _colouring?.Stop();
        _colouring = StartRoutine(ColourAll());
    }

    IEnumerator ColourAll()
    {
        foreach (var tile in floorBlocks)
        {
            tile.Color = new(1, 0, 0, 1);
            yield return Wait.Seconds(Pause);
        }
    }
}
