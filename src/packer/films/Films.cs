/*
 * Plays the boards described in the films folder with the game's own code and keeps what it draws,
 * frame by frame, as .film files in the output. Make compares a stamp of the inputs with the one
 * stored by the last successful run and stops there if they are equal. Otherwise Play sets up the
 * game afresh for each film, and a Scene moves the hand, makes the swaps and records. Runner,
 * Folders and Assets are used through static members, so films must be played one after another.
 */
using System.Security.Cryptography;
using System.Text;
using Brisklume;
using WqKit;

namespace Packer;

/// <summary>
/// Films of small boards, from content/films: each is a board as in levels, with the swaps that a hand makes there. The game plays them with what has
/// just been packed, and what the stage draws is kept. So they are made last, and anew whenever anything that can be seen has changed.
/// </summary>
static class Films
{
    /// <summary>Remembers from what the films were made.</summary>
    public const string State = "films";

    const string Folder = "films";

    /// <summary>
    /// Returns the messages of what went wrong; an empty list means that the films are made or were
    /// current already.
    /// </summary>
    public static List<string> Make(string content, string output, string store)
    {
        var files = Directory.Exists(Path.Combine(content, Folder)) ? Source.Find(Path.Combine(content, Folder)).Order().ToArray() : [];
        var stamp = StampOf(files, output);
        var state = Path.Combine(store, State);
        if (File.Exists(state) && File.ReadAllText(state) == stamp) return [];

        var errors = new List<string>();
        // Starts with all files there; each film in the sources takes its own out, and what
        // remains at the end belongs to none.
        HashSet<string> old = Directory.Exists(Path.Combine(output, Folder)) ? [.. Directory.GetFiles(Path.Combine(output, Folder))] : [];
        foreach (var file in files)
            foreach (var (name, key, film) in Node.Read(Path.GetRelativePath(content, file), File.ReadAllBytes(file)).Members)
                try
                {
                    var made = Path.Combine(output, Folder, name.ToLowerInvariant() + ".film");
                    old.Remove(made);
                    SafeFile.Write(made, Play(film, output).Write);
                }
                catch (ContentException e) { errors.Add(e.Message); }
                catch (Exception e) { errors.Add(key.Error($"This film can't be made: {e.Message}").Message); }
        // Leaving before the stamp is written makes the next run try all films again, and nothing
        // old is deleted yet.
        if (errors.Count > 0) return errors;
        foreach (var file in old) File.Delete(file);
        // Comes last, so that a run cut short doesn't pass for a finished one.
        SafeFile.Write(state, s => s.Write(Encoding.UTF8.GetBytes(stamp)));
        return [];
    }

    /// <summary>Films know textures by their places in them; so every file with pictures counts.</summary>
    static string StampOf(string[] files, string output)
    {
        // The module ids stand for the code of the game and of the film format: a changed build
        // makes all films anew.
        var stamp = new StringBuilder($"{typeof(GameManager).Module.ModuleVersionId} {typeof(Film).Module.ModuleVersionId}");
        foreach (var file in files) stamp.Append(Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file))));
        // Packs count by length and time of writing, not by content; one that is written again
        // with the same bytes still makes the films anew.
        foreach (var file in Directory.GetFiles(output, "*.ab", SearchOption.AllDirectories).Order()) stamp.Append($" {new FileInfo(file).Length} {File.GetLastWriteTimeUtc(file).Ticks}");
        return stamp.ToString();
    }

    /// <summary>
    /// A new empty data folder and fixed seeds keep a film from depending on the one played before
    /// it.
    /// </summary>
    static Film Play(Node node, string output)
    {
        var player = Directory.CreateTempSubdirectory("films");
        // Empty at first, so that the clean-up below also works when mounting fails.
        IAssetSource[] mounted = [];
        try
        {
            Folders.Data = player.FullName;
            Runner.Reset();
            Rng.Seed(1);
            WqRandom.Randomize(1);
            mounted = Assets.MountContent(output);
            return new Scene(node).Shoot();
        }
        finally
        {
            Runner.Reset();
            foreach (var source in mounted) Assets.Unmount(source);
            player.Delete(recursive: true);
        }
    }

    /// <summary>Begins a level with nothing to see but its board, in the middle of the world.</summary>
    public static (LevelController Level, SceneObject Board) Show(LevelModel model)
    {
        var level = new SceneObject("Level").Add<LevelController>();
        level.Begin(model);
        var shown = model.currGrid!.activeRange;
        // Moves the middle of the active cells to the origin, where Scene's camera looks: columns
        // 2 to 8 give x = -5, so column 5 stands at 0.
        level.Object.Position = new(-(shown.minCol + shown.maxCol) / 2f, -(shown.minRow + shown.maxRow) / 2f, 0);
        var board = new SceneObject("Board", level.Object) { LocalPosition = new(0, 0, 20) };
        Assets.Find<SceneObject>("Level/Effects")!.Clone(board);
        PathHolder.Instance!.Init();
        level.Show(board);
        return (level, board);
    }

    /// <summary>
    /// The world of a single film: the constructor builds level, camera and hand, and Shoot plays
    /// through the swaps once.
    /// </summary>
    sealed class Scene
    {
        const float Edge = 0.08f;
        const float ComeTime = 0.45f, DragTime = 0.22f, GoTime = 0.4f;

        readonly Node _node;
        readonly LevelController _level;
        readonly SceneObject _board, _hand;
        readonly Camera _camera;
        readonly Film _film;
        readonly DrawList _list = new();
        /// <summary>
        /// Looked up while the object is being made, so the packs must be mounted before a Scene is
        /// constructed.
        /// </summary>
        readonly Picture _point = Assets.Find<Picture>("Tutor/point")!, _press = Assets.Find<Picture>("Tutor/press")!;

        public Scene(Node node)
        {
            _node = node;
            Assets.Find<SceneObject>("Pools")!.Clone();
            (_level, _board) = Show(new(LevelReader.ReadConfig(1, node["level"]!, node["level"]!), 0));
            var shown = _level.level!.currGrid!.activeRange;
            // A cell is one unit wide: 7 columns and 5 rows give a picture of 7.16 by 5.16.
            var size = new Vector2(shown.colSpan, shown.rowSpan) + new Vector2(2 * Edge);
            _camera = new SceneObject("Camera") { Position = new(0, 0, -10) }.Add<Camera>();
            // Half the height, here 2.58; the width follows from the ratio that Pass gives to the
            // painter.
            _camera.Size = size.Y / 2;
            // Waits to the lower right, outside the picture of a board of usual size, until the
            // first move.
            _hand = new("Hand") { Position = new(9, -9, 0) };
            _hand.Add<Sprite>().Order = 30000;
            Hold(false);
            _film = new(size);
        }

        void Hold(bool pressed) => _hand.Get<Sprite>()!.Picture = pressed ? _press : _point;

        /// <summary>"swaps" are [row, column, row, column], counted from the lower left; between them the board comes to rest.</summary>
        public Film Shoot()
        {
            Pass(0.7f);
            foreach (var move in _node["swaps"]!.Items)
            {
                var cells = move.Items.Select(static number => number.Int()).ToArray();
                var (start, end) = (PlaceOf(cells[0], cells[1]), PlaceOf(cells[2], cells[3]));
                MoveHand(start, ComeTime);
                Hold(true);
                Pass(0.12f);
                MoveHand(end, DragTime);
                var grid = _level.level!.currGrid!;
                // The game swaps only now that the hand has arrived. A refused swap ends this
                // film, and Make reports it.
                if (!_level.DoSwap(grid[cells[0], cells[1]]!, grid[cells[2], cells[3]]!)) throw move.Error("This swap isn't possible here.");
                Hold(false);
                // Leaves to the right in the row where it began, to 1.4 units beyond the edge: for
                // 7 columns, x = 4.98.
                MoveHand(start with { X = _film.Size.X / 2 + 1.4f }, GoTime);
                // Waits about 0.6 seconds even if the board is already at rest, and goes on after
                // about 6 even if it isn't.
                for (var seconds = 0f; seconds < 6 && (!Engine.Instance.isStable || seconds < 0.6f); seconds += 0.1f) Pass(0.1f);
            }
            Pass(0.9f);
            return _film;
        }

        /// <summary>
        /// The place of a cell in the world, put at the depth of the hand. The column goes along x,
        /// the row along y.
        /// </summary>
        Vector3 PlaceOf(int row, int column) => (_board.Position + new Vector3(column, row, 0)) with { Z = 0 };

        void MoveHand(Vector3 to, float seconds)
        {
            var from = _hand.Position;
            for (var time = 0f; time < seconds; time += 1f / Film.Rate)
            {
                // Reckoned for the end of the frame and cut at 1, so the hand moves in the first
                // frame already and reaches its goal in the last.
                var done = Math.Min((time + 1f / Film.Rate) / seconds, 1);
                _hand.Position = Vector3.Lerp(from, to, Ease.InOut(done));
                Pass(1f / Film.Rate);
            }
        }

        void Pass(float seconds)
        {
            // Rounds to whole frames; one frame's time, as MoveHand passes it, gives exactly one.
            for (var left = (int)MathF.Round(seconds * Film.Rate); left > 0; left--)
            {
                // The game takes 60 steps a second, so Film.Rate must divide 60 evenly: at 30,
                // each frame would take two steps.
                for (var step = 0; step < 60 / Film.Rate; step++) Runner.Step();
                Painter.Paint(_camera, _list, _film.Size.X / _film.Size.Y);
                _film.Add(_list);
            }
        }
    }
}
