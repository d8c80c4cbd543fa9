/*
 * Exercises Prefs through its static calls, the file preferences.json and the Errors list. The
 * file tests write that file under Folders.Data before the first read, and Dispose deletes the
 * temporary folder that holds them all.
 */
using System.Text;

/// <summary>The preferences hold what was last saved, and a damaged file never keeps the game from starting.</summary>
public class PrefsTests : StageTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("prefs").FullName;

    public override void Dispose()
    {
        Directory.Delete(_folder, true);
        base.Dispose();
    }

    [Fact]
    public void ReadingAllocatesNothing()
    {
        Prefs.Set("sound", 1);
        Prefs.Set("name", "Nell");
        var (sum, before) = (0, 0L);
        for (var i = 0; i < 200; i++)
        {
            // The first 100 passes are warm-up, so only later ones are measured; the sum is 200 *
            // (1 + 4) = 1000.
            if (i == 100) before = GC.GetAllocatedBytesForCurrentThread();
            sum += Prefs.Get("sound", 0) + Prefs.Get("name", "").Length;
        }
        Assert.Equal((1000, before), (sum, GC.GetAllocatedBytesForCurrentThread()));
    }

    [Fact]
    public void DamagedFilesBeginAnewAndAreKept()
    {
        var random = new Random(3);
        var whole = Encoding.UTF8.GetBytes("""{"sound":1,"name":"Änn\ud83d\ude00","list":[1,{"a":null}],"sound":2}""");
        for (var round = 0; round < 600; round++)
        {
            // Cuts the text anywhere from empty to whole, then overwrites up to three bytes; the
            // fixed seed repeats the same damage.
            var bytes = whole[..random.Next(whole.Length + 1)];
            for (var i = random.Next(4); i > 0 && bytes.Length > 0; i--) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            // Another folder for each, since a file is read only once.
            Folders.Data = Path.Combine(_folder, round.ToString());
            var file = Path.Combine(Folders.Data, "preferences.json");
            File.WriteAllBytes(file, bytes);
            Errors.Clear();
            Prefs.Get("sound", 0);
            Prefs.Get("name", "");
            // Some altered bytes still parse, so the copy is demanded only after a reported error.
            if (Errors.Count > 0) Assert.Equal(bytes, File.ReadAllBytes(file + ".damaged"));
            if (round % 100 != 0) continue;
            Prefs.Set("sound", round);
            Prefs.Save();
            // A read in another folder makes Prefs let go of this one, so the last Get must come
            // from the saved file.
            Folders.Data = _folder;
            Prefs.Has("sound");
            Folders.Data = Path.Combine(_folder, round.ToString());
            Assert.Equal(round, Prefs.Get("sound", -1));
        }
    }

    [Fact]
    public void AFileThatCannotBeReadIsNotOverwritten()
    {
        Folders.Data = _folder;
        var file = Path.Combine(_folder, "preferences.json");
        File.WriteAllText(file, """{"sound":1}""");
        // The exclusive handle makes the read fail: Get returns its default, Save leaves the file
        // alone, and one error covers all three calls.
        using (new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.Equal(0, Prefs.Get("sound", 0));
            Prefs.Set("sound", 2);
            Prefs.Save();
        }
        Assert.Equal("""{"sound":1}""", File.ReadAllText(file));
        Assert.Single(Errors);
    }
}
