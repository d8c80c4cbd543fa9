static class Pieces
{
    static Skeleton Put(string name, Vector3 at, float scale = 1, string animation = "still")
    {
        var piece = new SceneObject(name) { Position = at, LocalScale = new(scale) }.Add<Skeleton>();
        (piece.Data, piece.InitialAnimation, piece.InitialLoop) = (Assets.Find<SkeletonData>($"Pieces/{name}"), animation, false);
        return piece;
    }

    /// <summary>As on a board, and in the largest and the smallest size that the game shows.</summary>
    [Page]
    static void PiecesInSizes(Page page)
    {
        string[] names = ["jelly_red", "jelly_blue", "jelly_green", "jelly_yellow", "jelly_purple", "bomb_horizontal", "crate_1", "cupcake", "ice_1", "star", "coin"];
        foreach (var (size, y) in new[] { (1.5f, 3.5f), (1, 1.6f), (0.5f, 0.5f), (0.33f, -0.2f) })
            for (var i = 0; i < names.Length; i++) Put(names[i], new((i - 5) * 1.05f * size, y, 0), size);
    }

    /// <summary>Each row is a motion, from left to right in equal steps: far apart is fast.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void PieceMotions(Page page)
    {
        const int moments = 16;
        var row = 0;
        foreach (var name in new[] { "jelly_red", "crate_1" })
            foreach (var animation in new[] { "hint", "shake", "land", "break" })
            {
                for (var i = 0; i < moments; i++)
                {
                    var piece = Put(name, new((i - (moments - 1) / 2f) * 1.18f, 4.6f - row * 1.3f, 0), 1, animation);
                    page.Pass(0);
                    piece.Advance(piece.Length(animation) * i / (moments - 1));
                }
                row++;
            }
    }
}
