using Brisklume;

namespace StartupTests;

/// <summary>The texts of the game in the places that it shows them.</summary>
public class TranslationTests : UiTests.BoxTest
{
    /// <summary>All templates with a text that follows the language.</summary>
    static IEnumerable<string> Templates()
    {
        foreach (var file in Directory.EnumerateFiles(Folders.Content, "*.ab", SearchOption.AllDirectories))
        {
            using var bundle = new Bundle(file);
            foreach (var (type, path) in bundle.Contents)
                if (type == nameof(SceneObject) && !path.StartsWith("Scenes/") && Assets.Find<SceneObject>(path)!.GetInChildren<UITextLanguage>(inactive: true) != null) yield return path;
        }
    }

    [Fact]
    public void NothingIsCutOffOrShowsItsKeyInAnyLanguage()
    {
        Assert.Null(GameConfig.Instance!.OpenPacks());
        var (faults, templates) = (new List<string>(), Templates().ToArray());
        Assert.Contains("Popup/LanguageSettingBox", templates);
        foreach (var code in LangConfig.ActiveLang)
        {
            LangConfig.Current.SetAndSaveLangCode(code, false);
            LangConfig.Current.LoadAllLangJson();
            foreach (var template in templates)
            {
                var shown = Assets.Find<SceneObject>(template)!.Clone(Canvas);
                Step(2);
                foreach (var label in shown.GetAllInChildren<UITextLanguage>())
                {
                    // Others complete the key when they know what it is about.
                    if (label.langKey.EndsWith('.')) continue;
                    if (!LangConfig.Current.HasLangByKey(label.langKey)) faults.Add($"{template}: there is no text '{label.langKey}'");
                    else if (!Fits(label.text)) faults.Add($"{template}, {code}: '{label.textStr}' has no room");
                }
                shown.DestroyNow();
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Somebody whose packs are lost has to read why the game does not start.</summary>
    [Fact]
    public void AlertsCanBeReadWithoutPacks()
    {
        foreach (var code in LangConfig.ActiveLang)
        {
            LangConfig.Current.SetAndSaveLangCode(code, false);
            Assert.Matches(".dat.", LangConfig.Current.GetLangByKey("start.lostFile", "config0.dat"));
            var title = Assets.Find<SceneObject>("Popup/Alert_Close")!.Clone(Canvas).GetInChildren<UITextLanguage>()!;
            Step();
            Assert.True(title.text.Enabled && title.textStr != title.langKey);
        }
    }

    /// <summary>Whether a text as small as it may get is inside of its rectangle. A single line may be higher than that.</summary>
    static bool Fits(Text text)
    {
        (text.Size, text.BestFit) = (text.ShownSize, false);
        var (room, needed) = (text.Object.Rect!.Size, text.Preferred(text.Wrap ? text.Object.Rect!.Width : float.PositiveInfinity));
        return needed.X <= room.X + 1 && (needed.Y <= room.Y + 1 || text.Lines.Count == 1);
    }
}
