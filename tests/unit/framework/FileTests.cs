/*
 * Checks reading and writing files, copying folders, digests and the cipher. Each test works in a
 * temporary folder of its own, which At makes paths in and Dispose deletes. Safe writes go through
 * a second file named with "_temp", and many tests put something in the way of that file or of the
 * target to see what survives. Two loops feed damaged or random bytes to the readers and pass if
 * nothing is thrown.
 */
using WqKit;

namespace FrameworkTests;

public sealed class FileTests : StageTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("brisklume").FullName;

    public override void Dispose()
    {
        // The folder goes with all it holds, since the tests leave files and folders behind.
        Directory.Delete(_folder, true);
        base.Dispose();
    }

    string At(string name) => Path.Combine(_folder, name);

    [Fact]
    public void A_safe_write_that_fails_or_is_cut_short_loses_nothing()
    {
        Assert.True(FileUtil.SafeWriteAllText(At("a"), "old é"));
        // A folder in the place of the temporary file makes the write fail before the target is
        // touched, so the old text stays readable.
        Directory.CreateDirectory(At("a_temp"));
        Assert.False(FileUtil.SafeWriteAllText(At("a"), "new"));
        Assert.Equal("old é", FileUtil.SafeReadAllText(At("a")));
        Assert.Single(Errors);

        Directory.Delete(At("a_temp"));
        // This Linux device can be opened, but each write to it fails as if the disk were full. So
        // the failure comes in the middle of writing, and the check after it shows that the
        // temporary file is cleared away too.
        File.CreateSymbolicLink(At("a_temp"), "/dev/full");
        Assert.False(FileUtil.SafeWriteAllText(At("a"), "new"));
        Assert.Equal([At("a")], Directory.GetFiles(_folder));

        // With no "b" there, the temporary file is the only copy: reading falls back to it. The
        // write of an object that can't be stored must fail without destroying that copy.
        FileUtil.WriteAllText(At("b_temp"), "the only copy");
        Assert.Equal("the only copy", FileUtil.SafeReadAllText(At("b")));
        Assert.False(FileUtil.SafeBinaryFormatterWrite(At("b"), new object()));
        Assert.Equal("the only copy", FileUtil.SafeReadAllText(At("b")));

        FileUtil.SafeBinaryFormatterWrite(At("list"), new List<string> { "newer", "list" });
        var newer = File.ReadAllBytes(At("list"));
        FileUtil.SafeBinaryFormatterWrite(At("list"), new List<string> { "old" });
        // Tries each length at which a write can have been cut off. The temporary file wins only
        // when it is complete; one byte less and the reader has to return the older list.
        for (var written = 0; written <= newer.Length; written++)
        {
            File.WriteAllBytes(At("list_temp"), newer[..written]);
            Assert.Equal(written < newer.Length ? ["old"] : ["newer", "list"], FileUtil.SafeBinartFormatterReadList<string>(At("list")));
        }
    }

    /// <summary>On Windows a file can't be replaced while another program has it open, and on Linux while a folder of its name is there.</summary>
    [Fact]
    public void A_file_that_is_held_is_waited_for_but_not_at_each_write()
    {
        var (waits, until) = (0, 3);
        // Replaces the real sleep by a counter, which keeps the test fast and can free the target
        // at a chosen wait by removing the folder that blocks it.
        Patience.Sleep = _ =>
        {
            if (++waits == until) Directory.Delete(At("a"));
        };
        Assert.Equal((true, 3), Write("new"));
        Assert.Equal("new", FileUtil.SafeReadAllText(At("a")));

        // Now the target is never freed. The first write gives up after fifty waits, and the next
        // one fails without waiting, so a file that stays held doesn't stall the program at each
        // write.
        until = int.MaxValue;
        Assert.Equal((false, 50), Write("lost"));
        Assert.Equal((false, 0), Write("lost"));
        // Quitting grants one more full round of waiting for the last chance to save, and again
        // just one.
        Runner.Quit();
        Assert.Equal((false, 50), Write("last"));
        Assert.Equal((false, 0), Write("last"));
        Runner.Reset();
        Directory.Delete(At("a"));
        // A write that succeeds restores the patience. The round after it shows that the fiftieth
        // wait is still followed by another try.
        Assert.True(FileUtil.SafeWriteAllText(At("a"), "free"));
        until = 50;
        Assert.Equal((true, 50), Write("new"));

        (bool, int) Write(string text)
        {
            waits = 0;
            // An earlier success leaves a file under this name, and a folder can't be created
            // until it is gone.
            if (File.Exists(At("a"))) File.Delete(At("a"));
            Directory.CreateDirectory(At("a"));
            // A tuple is evaluated from left to right, so waits is read after the write has done
            // its counting.
            return (FileUtil.SafeWriteAllText(At("a"), text), waits);
        }
    }

    [Fact]
    public void A_missing_file_is_told_from_one_that_cannot_be_read()
    {
        // A folder can't be read as a file, but it does exist, so the result has to be Unreadable.
        // A missing parent folder still counts as Missing.
        Directory.CreateDirectory(At("closed"));
        foreach (var (name, expected) in new[] { ("none", FileReadResult.Missing), ("no/folder", FileReadResult.Missing), ("closed", FileReadResult.Unreadable) })
        {
            Assert.Null(FileUtil.SafeReadAllBytes(At(name), out var result));
            Assert.Equal(expected, result);
            Assert.Empty(FileUtil.SafeBinartFormatterReadList<string>(At(name), out result));
            Assert.Equal(expected, result);
        }
        // A well-formed file of the wrong kind, a text where a list is wanted, is Unreadable as
        // well.
        FileUtil.WriteObject(At("text"), "no list");
        Assert.Empty(FileUtil.SafeBinartFormatterReadList<string>(At("text"), out var other));
        Assert.Equal(FileReadResult.Unreadable, other);
    }

    /// <summary>["same", "same", "x"] with room for four, as the general serialiser wrote it.</summary>
    const string Foreign =
        "AAEAAAD/////AQAAAAAAAAAEAQAAAH9TeXN0ZW0uQ29sbGVjdGlvbnMuR2VuZXJpYy5MaXN0YDFbW1N5c3RlbS5TdHJpbmcsIG1zY29ybGliLCBWZXJzaW9u" +
        "PTQuMC4wLjAsIEN1bHR1cmU9bmV1dHJhbCwgUHVibGljS2V5VG9rZW49Yjc3YTVjNTYxOTM0ZTA4OV1dAwAAAAZfaXRlbXMFX3NpemUIX3ZlcnNpb24GAAAI" +
        "CAkCAAAAAwAAAAMAAAARAgAAAAQAAAAGAwAAAARzYW1lCQMAAAAGBAAAAAF4Cgs=";

    [Fact]
    public void Object_files_hold_a_text_or_a_list_of_texts_and_nothing_else()
    {
        // Covers an empty text, a letter outside ASCII and a length of 300, which doesn't fit in
        // one byte.
        string[] texts = ["one", "", "drei ü", new('x', 300)];
        FileUtil.SafeBinaryFormatterWrite(At("list"), texts.ToList());
        FileUtil.SafeBinaryFormatterWrite(At("text"), "héllo");
        File.WriteAllBytes(At("foreign"), Convert.FromBase64String(Foreign));
        Assert.Equal(texts, FileUtil.SafeBinartFormatterReadList<string>(At("list")));
        Assert.Equal("héllo", FileUtil.SafeBinartFormatterReadText(At("text")));
        // The spare room in the stored list must not show up as a fourth entry.
        Assert.Equal(["same", "same", "x"], FileUtil.SafeBinartFormatterReadList<string>(At("foreign")));
        Assert.Null(FileUtil.SafeBinartFormatterReadText(At("list")));
        Assert.Empty(Errors);

        var bytes = File.ReadAllBytes(At("foreign"));
        var random = new Random(5);
        for (var i = 0; i < 1000; i++)
        {
            // Keeps between half and all of the bytes, then overwrites up to three of them. The
            // upper bound of Next is exclusive, hence the + 1. The fixed seed makes a failure
            // repeatable.
            var damaged = bytes[..random.Next(bytes.Length / 2, bytes.Length + 1)];
            for (var spots = random.Next(4); spots > 0; spots--) damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            File.WriteAllBytes(At("damaged"), damaged);
            FileUtil.SafeBinartFormatterReadList<string>(At("damaged"));
        }
    }

    [Fact]
    public void Copying_a_folder_goes_by_relative_paths()
    {
        // The folder names repeat so that swapping the source's path for the target's by text
        // replacement could hit the wrong part.
        var source = Directory.CreateDirectory(At("x/x/x")).Parent!.Parent!.FullName;
        File.WriteAllText(At("x/x/x/a.txt"), "a");
        File.WriteAllText(At("x/b.txt.meta"), "");
        Directory.CreateDirectory(At("y/gone"));
        File.WriteAllText(At("y/old.txt"), "");
        // The target is emptied first, so "gone" and "old.txt" vanish, and the .meta file isn't
        // copied.
        FileUtil.CopyDirectory(source, At("y"), "*", true, true);
        Assert.Equal(["x", "x/x", "x/x/a.txt"], Directory.GetFileSystemEntries(At("y"), "*", SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(At("y"), f).Replace('\\', '/')).Order(StringComparer.Ordinal));
        // A copy into the source's own subfolder is refused, as it would be copying its own
        // output.
        Assert.Throws<ArgumentException>(() => FileUtil.CopyDirectory(source, At("x/inside"), "*", false, true));
        Assert.True(FileUtil.RenameFile(At("y"), "z") && File.Exists(At("z/x/x/a.txt")));
        Assert.True(FileUtil.FileEquals(At("z/x/x/a.txt"), At("x/x/x/a.txt")));
    }

    /// <summary>
    /// 1000 is less than 1024 and still comes out as "1 KB": 1000 / 1024 is about 0.98, which
    /// rounds to 1 with no places.
    /// </summary>
    [Theory]
    [InlineData(1536, 1, "1.5 KB"), InlineData(500, 2, "500.00 Bytes"), InlineData(1000, 0, "1 KB"), InlineData(-2048, 0, "-2.0 KB")]
    public void Sizes_have_units(long size, int places, string text) => Assert.Equal(text, FileUtil.SizeSuffix(size, places));

    [Fact]
    public void Digests_have_the_case_that_manifests_expect()
    {
        File.WriteAllText(At("empty"), "");
        // The comparison heeds case: Md5Sum has to give small letters and Md5File capitals.
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", WqSecurity.Md5Sum(""));
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", WqSecurity.Md5File(At("empty")));
    }

    [Fact]
    public void The_cipher_gives_back_what_it_took_and_notices_a_wrong_key()
    {
        for (var length = 0; length < 40; length++)
        {
            var data = Enumerable.Range(0, length).Select(i => (byte)(i * 7)).ToArray();
            var enciphered = WqXXTea.Encrypt(data, "abcdefghij");
            // Data is filled up to whole words of four bytes, and one more word is added: 5 bytes
            // become 8 + 4 = 12. Empty data stays empty.
            Assert.Equal(length == 0 ? 0 : (length + 3) / 4 * 4 + 4, enciphered.Length);
            Assert.Equal(data, WqXXTea.Decrypt(enciphered, "abcdefghij"));
            // The keys differ in their last letter only, and the wrong one has to give null, not
            // garbage.
            if (length > 0) Assert.Null(WqXXTea.Decrypt(enciphered, "abcdefghik"));
        }
        // Only the first sixteen characters of a key count.
        Assert.Equal(WqXXTea.Encrypt("x", "0123456789abcdef"), WqXXTea.Encrypt("x", "0123456789abcdefghij"));
        Assert.Equal("héllo", WqXXTea.DecryptBase64StringToString(WqXXTea.EncryptToBase64String("héllo", "k"), "k"));
        Assert.Null(WqXXTea.Decrypt([1, 2, 3, 4], "k"));
        Assert.Empty(WqXXTea.Decrypt([0, 0, 0, 0], "k")!);
        var random = new Random(6);
        // Noise of any length, whole words or not, may give null or some text but must not throw.
        for (var i = 0; i < 2000; i++)
        {
            var noise = new byte[random.Next(1, 60)];
            random.NextBytes(noise);
            WqXXTea.DecryptToString(noise, "k");
        }
        // What everybody gets for a block of zeros, and what a file of ours has looked like ever since.
        var block = new uint[2];
        WqXXTea.Encrypt(block, new uint[4]);
        Assert.Equal([0x053704AB, 0x575D8C80], block);
        Assert.Equal("79A63FF5975C3C2F", Convert.ToHexString(WqXXTea.Encrypt("abcd", "key")));
    }
}
