/*
 * Starts the whole game on a copy of its content in which one file is damaged, and checks that an
 * alert names the file and that closing it asks to quit once. Damage builds the copy, unmounts the
 * real content and mounts the copy instead; whoever calls it has to unmount the sources it
 * returns. Another test leaves the content whole and blocks the player's save.
 */
using Brisklume;

namespace StartupTests;

/// <summary>Starts the game with one of its files damaged.</summary>
public sealed class DamagedFilesTests : LaunchTest
{
    public enum Fault { WrongBytes, CutShort, Missing }

    readonly string _copy = Directory.CreateTempSubdirectory("content").FullName;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_copy, true);
    }

    /// <summary>All files are those of the game but one.</summary>
    IAssetSource[] Damage(string damaged, Fault fault)
    {
        foreach (var file in Directory.GetFiles(Folders.Content, "*", SearchOption.AllDirectories))
        {
            var place = Path.Combine(_copy, Path.GetRelativePath(Folders.Content, file));
            Directory.CreateDirectory(Path.GetDirectoryName(place)!);
            // The comparison is by bare file name, whatever the folder. Other files are linked
            // rather than copied, which spares the disk and leaves the originals untouched, since
            // nothing but the damaged file is written.
            if (Path.GetFileName(file) != damaged)
            {
                File.CreateSymbolicLink(place, file);
                continue;
            }
            if (fault == Fault.Missing) continue;
            var bytes = File.ReadAllBytes(file);
            // At most 64 bytes, and no more than a quarter of a small file, are overwritten, so
            // the length stays right and the damage sits at the start.
            if (fault == Fault.WrongBytes) bytes.AsSpan(0, Math.Min(64, bytes.Length / 4)).Fill(0x5a);
            File.WriteAllBytes(place, fault == Fault.CutShort ? bytes[..(bytes.Length / 2)] : bytes);
        }
        // The old sources have to go first, or intact files could still be served from them.
        foreach (var source in Mounted) Assets.Unmount(source);
        Folders.Content = _copy;
        return Assets.MountContent();
    }

    /// <summary>With any other file damaged, the player still gets home; but a copy of the game that isn't complete doesn't begin.</summary>
    [Theory]
    [InlineData("scenes.ab")]
    [InlineData("map.ab")]
    [InlineData("popup.ab")]
    [InlineData("d-default.ab")]
    [InlineData("wires.ab", Fault.Missing)]
    [InlineData("house.ab", Fault.CutShort)]
    [InlineData("d-musics.ab", Fault.CutShort)]
    [InlineData("config0.dat", Fault.CutShort)]
    public void The_game_says_what_is_damaged_and_ends(string file, Fault fault = Fault.WrongBytes)
    {
        var sources = Damage(file, fault);
        try
        {
            var quits = 0;
            Runner.QuitRequested += () => quits++;
            Boot.Start();
            Until(static () => Scenes.FindComponent<Alert>() != null);
            Assert.Contains(file, Scenes.FindComponent<Alert>()!.txtMessage.Content);
            Runner.Advance(1);
            Click("Close");
            Assert.Equal(1, quits);
        }
        finally
        {
            // Done even after a failed assertion, as the mounted sources would outlast this test
            // and serve a damaged file to the next.
            foreach (var source in sources) Assets.Unmount(source);
        }
    }

    /// <summary>It may be whole: whoever is told to come back later finds it as it was.</summary>
    [Fact]
    public void A_save_that_is_closed_to_the_game_stays_where_it_is()
    {
        // A folder in the save's place exists but can't be opened as a file, which stands for a
        // save the game has no access to.
        var save = Directory.CreateDirectory(Path.Combine(Player, "user.db"));
        Boot.Start();
        Until(static () => Scenes.FindComponent<Alert>() != null);
        Assert.Contains(save.FullName, Scenes.FindComponent<Alert>()!.txtMessage.Content);
        Runner.Advance(1);
        Click("Close");
        Runner.Quit();
        // Checked after quitting, when a last save would have been written. The asterisk also
        // catches a renamed save or a backup beside it.
        Assert.Equal([save.FullName], Directory.GetFileSystemEntries(Player, "user.db*"));
    }
}
