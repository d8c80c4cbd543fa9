/*
 * Paints animations of skeletons into one PNG, with a row for each pair of skeleton and animation
 * and time running to the right. Run reads the arguments, sizes the painter for all rows and has a
 * Sheet add them one by one. For each cell the Sheet draws a background, paints the skeleton over
 * it and then advances the animation. All rows share one camera and one draw list.
 */
using SkiaSharp;

namespace Packer;

/// <summary>Shows a motion to whoever writes it: evenly spaced moments side by side, each in a cell of the board's size.</summary>
static class StripCommand
{
    /// <summary>
    /// Everything is painted this many times larger than asked. The painter's size, ToCell and
    /// ToBitmap must use the same factor.
    /// </summary>
    const int Finer = 2;

    public static int Run(Arguments arguments)
    {
        var skin = arguments.Option("skin") ?? "";
        // Two at least, because AddRow divides by the number of frames less one.
        var frames = Math.Max(2, (int)arguments.Number("frames", 12));
        var size = (int)arguments.Number("size", 130);
        // Zero shows the motion once over its own length; more than zero loops it for that many
        // seconds.
        var seconds = arguments.Number("for", 0);
        var (skeletons, animations) = (arguments.Next("SKELETON").Split(','), arguments.Next("ANIMATION").Split(','));
        var output = arguments.Next("OUT.png");

        Assets.MountContent();
        // Twelve frames of size 130 make 12 * 130 * 2 = 3120 pixels across, and each row is 260
        // high.
        var painter = new SoftPainter(frames * size * Finer, skeletons.Length * animations.Length * size * Finer);
        painter.Fill(Color.Parse("#d3e0e8"));
        var sheet = new Sheet(painter, size);
        foreach (var name in skeletons)
        {
            if (Assets.Find<SkeletonData>(name) is not { } data) throw new UsageException($"There is no skeleton '{name}'.");
            foreach (var animation in animations) sheet.AddRow(data, animation, skin, frames, seconds);
        }
        using var bitmap = painter.ToBitmap(Finer);
        using var stream = File.Create(output);
        bitmap.Encode(stream, SKEncodedImageFormat.Png, 100);
        Console.WriteLine($"{output}: {bitmap.Width} x {bitmap.Height}");
        return 0;
    }

    sealed class Sheet(SoftPainter painter, int size)
    {
        static readonly Color Dark = Color.Parse("#c3d4df");

        readonly Camera _camera = new SceneObject("camera") { LocalPosition = new(0, 0, -10) }.Add<Camera>();
        readonly DrawList _list = new();
        int _row;

        public void AddRow(SkeletonData data, string animation, string skin, int frames, float seconds)
        {
            if (!data.Animations.TryGetValue(animation, out var motion))
                throw new UsageException($"{data.Name} has no animation '{animation}'. It has {string.Join(", ", data.Animations.Keys)}.");
            var skeleton = new SceneObject(data.Name).Add<Skeleton>();
            (skeleton.Data, skeleton.InitialSkin) = (data, skin);
            skeleton.Play(animation, loop: seconds > 0);
            // The first cell shows the start and the last the end, so 12 frames of a 1.1 s motion
            // lie 0.1 s apart.
            var step = (seconds > 0 ? seconds : motion.Length) / (frames - 1);
            for (var frame = 0; frame < frames; frame++)
            {
                // The background goes through the same list, so it has to be drawn before the list
                // is used for the skeleton.
                DrawCell(frame);
                Painter.Paint(_camera, _list);
                painter.Draw(_list, ToCell(frame));
                skeleton.Advance(step);
            }
            Console.WriteLine($"{data.Name} {animation}: {motion.Length:0.###} s, a picture each {step:0.###} s");
            // Paint is given a camera but no skeleton, so this one has to be gone before the next
            // row is painted.
            skeleton.Object.DestroyNow();
            _row++;
        }

        void DrawCell(int frame)
        {
            _list.Clear();
            _list.Open(0, 0, 0);
            // The square is one unit wide, which is PixelsPerUnit pixels in the finished picture
            // whatever the cell size; in larger cells the fill shows around it.
            _list.Add(Matrix4x4.Identity, Picture.White, new(-0.5f), new(0.5f), Dark);
            _list.Finish();
            painter.Draw(_list, ToCell(frame));
        }

        Matrix4x4 ToCell(int frame)
        {
            const float scale = Picture.PixelsPerUnit * Finer;
            // Scaling comes first, with y turned over because rows count downwards, then the move
            // to the middle of the cell. At size 130, frame 1 of row 0 is centred on (390, 130).
            return Matrix4x4.CreateScale(scale, -scale, 1) * Matrix4x4.CreateTranslation((frame + 0.5f) * size * Finer, (_row + 0.5f) * size * Finer, 0);
        }
    }
}
