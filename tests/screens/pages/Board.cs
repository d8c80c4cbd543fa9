/// <summary>
/// Lays out a still board from bare sprites, with no level behind it: the text map gives light and
/// dark cells, its j row gets jam on top, and a belt and six pieces follow with higher sorting
/// orders.
/// </summary>
static class Board
{
    static readonly string[] Cells =
    [
        ".dddd...",
        "dddddddd",
        "dd..dddd",
        "ddddddd.",
        ".jjjj...",
    ];

    /// <summary>Cells, conveyor and jam: what joins its neighbours must show no seam, at any size.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BoardWithoutSeams(Page page)
    {
        page.Camera.Background = Color.Parse("#e8d3a9");
        page.Camera.Size = 3.7f;
        for (var y = 0; y < Cells.Length; y++)
            for (var x = 0; x < Cells[0].Length; x++)
            {
                if (Cells[y][x] == '.') continue;
                Show((x + y) % 2 == 0 ? "Board/cell_light" : "Board/cell_dark", x, y, 0);
                if (Cells[y][x] == 'j') Show($"Blockers/Jam_{x % 3 + 1}", x, y, 1);
            }
        for (var x = 1; x < 5; x++) Show("Board/conveyor_straight", x, 1, 1);
        string[] pieces = ["Pieces/jelly_red", "Pieces/crate_3", "Blockers/Gift_2", "Blockers/FlyMob5", "Blockers/AlarmClock_3", "Blockers/Mirror"];
        for (var i = 0; i < pieces.Length; i++) Show(pieces[i], i, 3, 3);
    }

    static void Show(string picture, float x, float y, int order)
    {
        // Centres the map of 8 by 5 on the origin: columns 0 to 7 land on x -3.5 to 3.5, rows 0 to
        // 4 on y 2 down to -2. A map of another size needs other offsets.
        var sprite = new SceneObject(picture) { Position = new Vector3(x - 3.5f, 2 - y, 0) }.Add<Sprite>();
        (sprite.Picture, sprite.Order) = (Assets.Find<Picture>(picture), order);
    }
}
