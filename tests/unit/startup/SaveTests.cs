/*
 * Checks that a player's save outlives restarts, damaged files and a program killed while it
 * writes. Each test has its own temporary folder as Folders.Data, and NewRun acts as a new start
 * that loads the user from there. Between runs the tests spoil or swap user.db, then look at the
 * loaded user and at the copies named user.db.damaged. For the kills, RunAndKill starts this
 * assembly as a process of its own, where Saver saves in a loop and prints the count that is read
 * here.
 */
using System.Diagnostics;
using Brisklume;
using WqKit;

public class SaveTests : StageTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("saves").FullName;
    /// <summary>
    /// Field initialisers run before the constructor's body, so this still gets the folder that was
    /// set before.
    /// </summary>
    readonly string _before = Folders.Data;

    public SaveTests() => Folders.Data = _folder;

    public override void Dispose()
    {
        // Comes first, while Folders.Data still points to the test's folder, so that whatever the
        // base may write lands there.
        base.Dispose();
        Folders.Data = _before;
        Directory.Delete(_folder, true);
    }

    string SaveFile => Path.Combine(_folder, "user.db");

    /// <summary>
    /// A user from an earlier run is out of date after this call; go on with the one returned.
    /// </summary>
    static UserModel NewRun()
    {
        Runner.Reset();
        GameManager.Instance!.InitUser();
        return GameManager.Instance.User!;
    }

    [Fact]
    public void TheNextStartIsTheSamePlayer()
    {
        var user = NewRun();
        Assert.True(GameManager.Instance!.NewInstallUser);
        user.MusicEnabled = false;
        GameManager.Instance.SaveData();
        Assert.False(NewRun().MusicEnabled || GameManager.Instance!.NewInstallUser);
        // The name of the field must not be readable in the file. Latin1 turns each byte into one
        // character, so the search misses nothing.
        Assert.DoesNotContain("musicEnabled", File.ReadAllText(SaveFile, System.Text.Encoding.Latin1));
    }

    [Fact]
    public void WhatIsOnlyNotedMeanwhileIsKeptAtTheEnd()
    {
        NewRun();
        Prefs.Set("said", "hello");
        Runner.Quit();
        Assert.Contains("hello", File.ReadAllText(Path.Combine(_folder, "preferences.json")));
    }

    /// <summary>A backup had the file open until the game had ended; or the game was killed while it wrote.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASaveThatCouldNotTakeItsPlaceIsNotForgotten(bool whole)
    {
        var user = NewRun();
        GameManager.Instance!.SaveData();
        var older = File.ReadAllBytes(SaveFile);
        user.MusicEnabled = false;
        GameManager.Instance.SaveData();
        var newer = File.ReadAllBytes(SaveFile);
        File.WriteAllBytes(SaveFile, older);
        // The newer save waits beside the older one under its temporary name. If whole, it is
        // loaded and the music is off; with 40 bytes cut away, the older one counts and the music
        // is on.
        File.WriteAllBytes(SaveFile + "_temp", whole ? newer : newer[..^40]);
        Assert.Equal(!whole, NewRun().MusicEnabled);

        // What was put back since then is what the player wants.
        File.SetLastWriteTimeUtc(SaveFile, DateTime.UtcNow.AddMinutes(1));
        // The later file time decides: user.db, now a minute ahead, is preferred even to a whole
        // temporary file.
        Assert.True(NewRun().MusicEnabled);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    [InlineData(100)]
    public void ADamagedSaveIsKeptBesideTheNewOne(int length)
    {
        NewRun();
        GameManager.Instance!.SaveData();
        var damaged = File.ReadAllBytes(SaveFile)[..length];
        File.WriteAllBytes(SaveFile, damaged);

        NewRun();
        GameManager.Instance!.SaveData();
        Assert.False(GameManager.Instance.NewInstallUser);
        Assert.Equal(damaged, File.ReadAllBytes(Assert.Single(Directory.GetFiles(_folder, "user.db.damaged*"))));
        Assert.Contains(Errors, e => e.Contains("user.db.damaged"));
        // The save made since is sound, so this start must not put a second copy aside.
        NewRun();
        Assert.Single(Directory.GetFiles(_folder, "user.db.damaged*"));
    }

    [Fact]
    public void ASaveThatCannotBeReadIsNeverOverwritten()
    {
        // A folder in the file's place can't be read as a file; moved aside, it still holds what it held.
        Directory.CreateDirectory(SaveFile);
        File.WriteAllText(Path.Combine(SaveFile, "precious"), "");
        NewRun();
        GameManager.Instance!.SaveData();
        Assert.Single(Directory.GetFiles(_folder, "precious", SearchOption.AllDirectories));
        Assert.False(GameManager.Instance.NewInstallUser);
    }

    [Fact]
    public void ADamagedSaveThatCannotBeKeptElsewhereStaysWhereItIs()
    {
        Runner.Reset();
        // Fixes the time stamp in the copy's name, and a folder already has that name, so the file
        // can't be moved there. The steps of NewRun are written out to set the clock between them.
        Clock.Wall = static () => new(2024, 5, 6, 7, 8, 9, default);
        File.WriteAllText(SaveFile, "precious");
        Directory.CreateDirectory(SaveFile + ".damaged-20240506-070809");
        GameManager.Instance!.InitUser();
        GameManager.Instance.SaveData();
        Assert.Equal("precious", File.ReadAllText(SaveFile));
    }

    /// <summary>Wild values in every section: the game starts, what is good stays, and whatever would be lost is kept beside the save.</summary>
    [Fact]
    public void WildSavesCostOnlyWhatIsWrongInThem()
    {
        var user = NewRun();
        user.MusicEnabled = false;
        var good = WqJSON.Serialize(user.SerializeToJson(UserDataSerializeType.Local), true);
        string[] values = ["7", "-1", "1E+300", "99999999999999999999", "\"x\"", "\"\"", "true", "null", "[]", "{}", "[[]]", "{\"energy\":\"many\"}", "{\"loadingSkinIndex\":[]}"];
        var random = new Random(3);
        for (var round = 0; round < 1000; round++)
        {
            var json = WqJSON.Deserialize(good, true)!;
            // The music setting is spared as a probe: it is off in the good save, so finding it on
            // means that the whole save was given up.
            string[] keys = [.. json.dict!.Keys.Where(k => k != "musicEnabled")];
            for (var i = random.Next(1, 4); i > 0; i--) json.Set(keys[random.Next(keys.Length)], "wild");
            // Put in as raw text after serialising, so that numbers reach the file just as they
            // are written. All keys hit in one round get the same value.
            var text = WqJSON.Serialize(json, true).Replace("\"wild\"", values[random.Next(values.Length)]);
            File.WriteAllBytes(SaveFile, WqXXTea.Encrypt(text, "b7Rk2mXq9L"));
            user = NewRun();
            var unreadable = user.MusicEnabled;
            // Of these values only the number of twenty digits makes the whole save unreadable;
            // the others cost no more than their own sections.
            Assert.Equal(text.Contains("99999999999999999999"), unreadable);
            Assert.Equal(unreadable || user.HasDamage, Directory.GetFiles(_folder, "user.db.damaged*").Length > 0);
            GameManager.Instance!.SaveData();
            Assert.False(NewRun().HasDamage);
            // The next round must start without copies, or its check for them would prove nothing.
            foreach (var kept in Directory.GetFiles(_folder, "user.db.damaged*")) File.Delete(kept);
        }
    }

    /// <summary>Kills the program two hundred times while it saves.</summary>
    [Fact]
    public void NoCompletedSaveIsEverLost()
    {
        const int programs = 8, kills = 25;
        // Each program has its own folder and seed, so they can run side by side; the kills within
        // one follow each other and hand on the count.
        Parallel.For(0, programs, new() { MaxDegreeOfParallelism = programs }, program =>
        {
            var random = new Random(program);
            var saved = 0;
            for (var kill = 0; kill < kills; kill++) saved = RunAndKill(Path.Combine(_folder, $"{program}"), saved, random.Next(30));
            // Each run adds two or more: three saves are read before the kill, and the last line
            // but one counts. So 25 kills give at least 50.
            Assert.True(saved > kills);
        });
    }

    static int RunAndKill(string folder, int saved, int milliseconds)
    {
        var start = new ProcessStartInfo("dotnet", ["exec", typeof(SaveTests).Assembly.Location]) { RedirectStandardOutput = true };
        start.Environment["BRISKLUME_DATA"] = folder;
        using var process = Process.Start(start)!;
        // Saver prints "torn" first if the parts of a save disagree, and Number then fails on the
        // prefix.
        var found = Number(process.StandardOutput.ReadLine(), "found ");
        // More may be found than was counted, because a save can be complete before its line is
        // out.
        Assert.True(found >= saved, $"{found} was found where {saved} had been saved.");
        // However busy the machine is, it has saved something before it dies.
        var first = string.Join('\n', Enumerable.Range(0, 3).Select(_ => process.StandardOutput.ReadLine()));
        Thread.Sleep(milliseconds);
        process.Kill();
        // What the process wrote before it died can still be read from the pipe, so it is joined
        // to the lines already taken.
        var last = (first + "\n" + process.StandardOutput.ReadToEnd()).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        process.WaitForExit();
        Assert.Empty(Directory.GetFiles(folder, "user.db.damaged*"));
        // The last line may have been cut off.
        return last.Length > 1 ? Number(last[^2], "saved ") : saved;
    }

    /// <summary>
    /// The prefix is checked before parsing, so another message, or null from a process that ended
    /// early, fails the test here.
    /// </summary>
    static int Number(string? line, string prefix)
    {
        Assert.StartsWith(prefix, line);
        return int.Parse(line![prefix.Length..]);
    }
}
