namespace Brisklume;

/// <summary>What the makers' tools draw over the game, to be seen on any ground.</summary>
public static class MakersView
{
    const float Width = 7, Rim = 5;

    /// <summary>A copy of a list's first button, at its end.</summary>
    public static SceneObject AddButton(Button first, string text, Action press)
    {
        var button = first.Object.Clone(first.Object.Parent);
        button.SetActive(true);
        button.Find("Label")!.Get<Text>()!.Content = text;
        button.Get<Button>()!.Clicked += press;
        return button;
    }

    /// <param name="points">In design pixels, in the object's plane.</param>
    public static void AddLine(SceneObject on, Color color, params ReadOnlySpan<Vector2> points)
    {
        Add(Color.Parse("#1c2127"), Width + Rim, points);
        Add(color, Width, points);

        void Add(Color color, float width, ReadOnlySpan<Vector2> points)
        {
            var line = new SceneObject("Line", on).Add<Line>();
            (line.Color, line.Width, line.SortingLayer, line.Order) = (color, width, GridDisplayData.AboveGrid_SortingLayer, line.Object.SiblingIndex);
            line.Points.AddRange(points);
        }
    }

    /// <param name="place">In the world.</param>
    public static void AddText(SceneObject on, Vector3 place, string text)
    {
        var label = Assets.Find<SceneObject>("Debug/Mark")!.Clone(on);
        (label.Position, label.Rotation) = (place, Camera.Main!.Object.Rotation);
        label.Get<Text>()!.Content = text;
    }
}
