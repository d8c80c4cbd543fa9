using WqKit;

namespace FrameworkTests;

public sealed class FileTests : StageTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("brisklume").FullName;

    public override void Dispose()
    {
        Directory.Delete(_folder, true);
        base.Dispose();
    }

    string At(string name) => Path.Combine(_folder, name);

    [Fact]
    public void A_safe_write_keeps_the_old_file_until_the_new_one_is_whole()
    {
        Assert.True(FileUtil.SafeWriteAllText(At("a"), "old é"));
        Assert.Equal("old é", FileUtil.SafeReadAllText(At("a")));
        Directory.CreateDirectory(At("a_temp"));
        Assert.False(FileUtil.SafeWriteAllText(At("a"), "new"));
        Assert.Equal("old é", FileUtil.SafeReadAllText(At("a")));
        Assert.Single(Errors);

        FileUtil.WriteAllText(At("b_temp"), "left by a write that stopped");
        Assert.Equal("left by a write that stopped", FileUtil.SafeReadAllText(At("b")));
        Assert.Null(FileUtil.SafeReadAllBytes(At("c"), out var result));
        Assert.Equal(FileReadResult.Missing, result);
        File.CreateSymbolicLink(At("d"), At("d"));
        FileUtil.SafeReadAllBytes(At("d"), out result);
        Assert.NotEqual(FileReadResult.Read, result);
    }

    [Fact]
    public void Object_files_hold_a_text_or_a_list_of_texts_and_nothing_else()
    {
        string[] texts = ["one", "", "drei ü", new('x', 300)];
        FileUtil.SafeBinaryFormatterWrite(At("list"), texts.ToList());
        FileUtil.SafeBinaryFormatterWrite(At("text"), "héllo");
        Assert.Equal(texts, FileUtil.SafeBinartFormatterReadList<string>(At("list")));
        Assert.Equal("héllo", FileUtil.SafeBinartFormatterReadText(At("text")));
        Assert.Empty(FileUtil.SafeBinartFormatterReadList<string>(At("none")));
        Assert.Null(FileUtil.SafeBinartFormatterReadText(At("list")));
        FileUtil.WriteObject(At("list_temp"), new List<string> { "newer" });
        Assert.Equal(["newer"], FileUtil.SafeBinartFormatterReadList<string>(At("list")));
        Assert.Empty(Errors);

        var bytes = File.ReadAllBytes(At("list"));
        var random = new Random(5);
        for (var i = 0; i < 500; i++)
        {
            var damaged = bytes[..random.Next(bytes.Length)];
            if (damaged.Length > 0) damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            File.WriteAllBytes(At("damaged"), damaged);
            FileUtil.SafeBinartFormatterReadList<string>(At("damaged"));
        }
    }

    [Fact]
    public void Copying_a_folder_goes_by_relative_paths()
    {
        var source = Directory.CreateDirectory(At("x/x/x")).Parent!.Parent!.FullName;
        File.WriteAllText(At("x/x/x/a.txt"), "a");
        File.WriteAllText(At("x/b.txt.meta"), "");
        Directory.CreateDirectory(At("y/gone"));
        File.WriteAllText(At("y/old.txt"), "");
        FileUtil.CopyDirectory(source, At("y"), "*", true, true);
        Assert.Equal(["x", "x/x", "x/x/a.txt"], Directory.GetFileSystemEntries(At("y"), "*", SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(At("y"), f).Replace('\\', '/')).Order(StringComparer.Ordinal));
        Assert.Throws<ArgumentException>(() => FileUtil.CopyDirectory(source, At("x/inside"), "*", false, true));
        Assert.True(FileUtil.RenameFile(At("y"), "z") && File.Exists(At("z/x/x/a.txt")));
        Assert.True(FileUtil.FileEquals(At("z/x/x/a.txt"), At("x/x/x/a.txt")));
    }

    [Theory]
    [InlineData(1536, 1, "1.5 KB"), InlineData(500, 2, "500.00 Bytes"), InlineData(1000, 0, "1 KB"), InlineData(-2048, 0, "-2.0 KB")]
    public void Sizes_have_units(long size, int places, string text) => Assert.Equal(text, FileUtil.SizeSuffix(size, places));

    [Fact]
    public void Digests_have_the_case_that_manifests_expect()
    {
        File.WriteAllText(At("empty"), "");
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
            Assert.Equal(length == 0 ? 0 : (length + 3) / 4 * 4 + 4, enciphered.Length);
            Assert.Equal(data, WqXXTea.Decrypt(enciphered, "abcdefghij"));
            if (length > 0) Assert.Null(WqXXTea.Decrypt(enciphered, "abcdefghik"));
        }
        Assert.Equal(WqXXTea.Encrypt("x", "0123456789abcdef"), WqXXTea.Encrypt("x", "0123456789abcdefghij"));
        Assert.Equal("héllo", WqXXTea.DecryptBase64StringToString(WqXXTea.EncryptToBase64String("héllo", "k"), "k"));
        Assert.Null(WqXXTea.Decrypt([1, 2, 3, 4], "k"));
        Assert.Empty(WqXXTea.Decrypt([0, 0, 0, 0], "k")!);
        // A file that an older build has written must stay readable.
        Assert.Equal("79A63FF5975C3C2F", Convert.ToHexString(WqXXTea.Encrypt("abcd", "key")));
    }
}
