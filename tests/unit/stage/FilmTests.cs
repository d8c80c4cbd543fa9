/*
 * Records a drawn frame as a film, writes it to a file and plays it back through Video, then
 * damages the file in many ways. Prepare tells by its result whether a film can be shown, and it
 * must neither throw nor leave an error behind.
 */
namespace StageTests;

public sealed class FilmTests : StageTest
{
    [Fact]
    public void A_film_shows_what_was_drawn_and_damaged_ones_are_refused()
    {
        var camera = new SceneObject("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        var sprite = new SceneObject("sprite") { Position = new(2, 1, 0) }.Add<Sprite>();
        sprite.Picture = Picture.White;
        var list = new DrawList();
        Painter.Paint(camera, list);
        var film = new Film(new(10, 10));
        film.Add(list);
        film.Add(list);
        var file = new MemoryStream();
        film.Write(file);
        Directory.CreateDirectory(Folders.Data);
        var path = Path.Combine(Folders.Data, "a.film");
        File.WriteAllBytes(path, file.ToArray());

        sprite.Object.DestroyNow();
        var video = new SceneObject("video") { LocalScale = new(100) }.Add<Video>();
        Assert.True(video.Prepare(path));
        Painter.Paint(camera, list);
        // The sprite is gone, so this corner can only come from the film: half a unit left of and
        // below 2, 1.
        Assert.Equal(new Vector3(1.5f, 0.5f, 0), list.Vertices[0].Position);

        var bytes = file.ToArray();
        // Cut-off files must be refused at every length tried, the empty one included.
        for (var i = 0; i < bytes.Length; i += 3)
        {
            File.WriteAllBytes(path, bytes[..i]);
            Assert.False(video.Prepare(path));
        }
        // Whatever else has happened to it, the level behind it can be played.
        for (var i = 0; i < bytes.Length * 8; i++)
        {
            var damaged = file.ToArray();
            damaged[i / 8] ^= (byte)(1 << i % 8);
            File.WriteAllBytes(path, damaged);
            if (video.Prepare(path)) Painter.Paint(camera, list);
        }
        Assert.False(video.Prepare(path + "gone"));
        Assert.Empty(Errors);
    }
}
