/*
 * Measures drawing in two ways. AgainstBareLoop draws the same quads from NewList through the
 * Renderer and through a plain BasicEffect, and compares the middle times. SteadyFrame fills a
 * scene, lets it settle and counts the bytes that further frames allocate. Both use the one shared
 * window, whose graphics device has to exist before anything is drawn.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Brisklume.Desktop;
using Microsoft.Xna.Framework.Graphics;
using Texture = Stage.Texture;

static class Drawing
{
    const int Quads = 10_000;

    [Figure]
    static void AgainstBareLoop()
    {
        var device = Figures.Window.GraphicsDevice;
        var list = NewList();
        var renderer = new Renderer(device);
        // Reinterprets the bytes without converting them, so Vertex must keep the same field order
        // and size as VertexPositionColorTexture.
        var vertices = MemoryMarshal.Cast<Vertex, VertexPositionColorTexture>(list.Vertices).ToArray();
        var indices = list.Indices.ToArray();
        var bare = new BasicEffect(device) { TextureEnabled = true, VertexColorEnabled = true, Texture = new Textures(device).OnCard(Texture.White) };
        using var target = new RenderTarget2D(device, 1280, 720, false, SurfaceFormat.Color, DepthFormat.Depth24Stencil8);
        var pixel = new byte[4];

        var (ours, theirs) = (new double[200], new double[200]);
        for (var i = 0; i < ours.Length; i++)
        {
            // The two take turns, so that a slow spell of the machine falls on both and hardly
            // moves their ratio.
            ours[i] = Time(() => renderer.Draw(list, Matrix4x4.Identity));
            theirs[i] = Time(BareLoop);
        }
        Array.Sort(ours);
        Array.Sort(theirs);
        // Index 100 of 200 sorted times is the middle. With 2.5 ms against 2 ms the ratio is 1.25,
        // which just passes.
        Figures.AtMost(1.25, ours[100] / theirs[100], "x", "10,000 quads drawn by the window, against a bare loop of the graphics library");

        void BareLoop()
        {
            device.BlendState = BlendState.AlphaBlend;
            device.DepthStencilState = DepthStencilState.None;
            device.RasterizerState = RasterizerState.CullNone;
            bare.CurrentTechnique.Passes[0].Apply();
            device.DrawUserIndexedPrimitives(PrimitiveType.TriangleList, vertices, 0, vertices.Length, indices, 0, indices.Length / 3);
        }

        double Time(Action draw)
        {
            var start = Stopwatch.GetTimestamp();
            device.SetRenderTarget(target);
            device.Clear(Microsoft.Xna.Framework.Color.Black);
            draw();
            device.SetRenderTarget(null);
            // Reading a pixel waits until all is drawn.
            target.GetData(0, new(0, 0, 1, 1), pixel, 0, 4);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }

    /// <summary>What a level shows: a board of living pieces, sprites that move, and a box with texts above.</summary>
    [Figure]
    static void SteadyFrame()
    {
        new SceneObject("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        for (var i = 0; i < 81; i++)
        {
            // Lays 81 pieces out as nine by nine around the origin: i = 0 stands at (-4, -4), i =
            // 80 at (4, 4).
            var piece = new SceneObject("piece") { Position = new(i % 9 - 4, i / 9 - 4, 0) }.Add<Skeleton>();
            (piece.Data, piece.InitialAnimation) = (Assets.Find<SkeletonData>(i % 2 == 0 ? "Pieces/jelly_red" : "Pieces/bomb_horizontal"), "still");
            new SceneObject("sprite").Add<MovingSprites.Mover>().Object.Add<Sprite>().Picture = Picture.White;
        }
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        Assets.Find<SceneObject>("UI/TitledPanel")!.Clone(canvas);
        // The first 300 frames go unmeasured, so that loading and first-time allocations are not
        // counted.
        var frames = Clock.Frame + 300;
        while (Clock.Frame < frames) Figures.Window.RunOneFrame();
        var memory = GC.GetAllocatedBytesForCurrentThread();
        while (Clock.Frame < frames + 300) Figures.Window.RunOneFrame();
        // The mean over 300 frames, for this thread only. The bound is zero, so a single
        // allocation among them already misses it.
        Figures.AtMost(0, (GC.GetAllocatedBytesForCurrentThread() - memory) / 300.0, "B", "memory allocated in a steady frame, from input to picture");
    }

    static DrawList NewList()
    {
        var list = new DrawList();
        for (var i = 0; i < Quads; i++)
        {
            list.Open(0, 0, i);
            // The first division by 100 is a whole one and gives the row. Quads run from (-1, -1)
            // to (0.98, 0.98), a hundred in each row.
            var place = Matrix4x4.CreateScale(0.01f) * Matrix4x4.CreateTranslation(i % 100 / 50f - 1, i / 100 / 50f - 1, 0);
            list.Add(place, Picture.White, Color.White);
        }
        list.Finish();
        return list;
    }
}
