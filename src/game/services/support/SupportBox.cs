using System.Globalization;

namespace Brisklume;

/// <summary>Questions that players have. A click on one unfolds its answer, and a word in the field above leaves only those that speak of it.</summary>
public sealed class SupportBox : PopupPanel
{
    /// <summary>By the names of their texts, in the order in which they come up while playing.</summary>
    static readonly string[] Questions = ["pieces", "stuck", "lives", "stars", "looks", "money", "saves", "computer", "online", "screen"];

    /// <summary>An upright window has room for all questions at once.</summary>
    const float WideHeight = 750, UprightHeight = 1220;

    const float LayoutTime = 0.05f, Margin = 10;

    /// <summary>The pattern of all rows, where they are listed.</summary>
    [Authored] SupportQuestion _firstRow;
    [Authored] InputField _search;
    [Authored] SceneObject _panel, _nothing;
    [Authored] ScrollView _list;

    readonly List<SupportQuestion> _rows = [];

    /// <summary>The one that was opened last. Any web page can ask for another, again and again.</summary>
    static SupportBox? _last;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var question in Questions)
        {
            var row = _firstRow.Object.Clone(_firstRow.Object.Parent).Get<SupportQuestion>()!;
            row.Show(question);
            row.Clicked += () => Open(row.IsOpen ? null : row);
            _rows.Add(row);
        }
        _firstRow.Object.SetActive(false);
        _search.Changed += Find;
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _last.Alive()?.OnClose();
        _last = this;
        _search.Value = "";
        Find("");
        Open(_rows.Find(row => row.Question == popupPanelAnimInfo?.data as string));
    }

    void Open(SupportQuestion? row)
    {
        foreach (var other in _rows) other.IsOpen = other == row;
        if (row != null) After(LayoutTime, () => BringIntoSight(row.Object));
    }

    /// <summary>The answer may lie below the lower edge; if both don't fit, the question is what stays.</summary>
    void BringIntoSight(SceneObject row)
    {
        var (content, view) = (_list.Content!.Rect!, _list.Content.Parent!.Rect!.Size.Y);
        var top = content.Max.Y - row.LocalPosition.Y - row.Rect!.Max.Y;
        var hidden = content.Size.Y - view;
        if (hidden <= 0) return;
        var scrolled = (1 - _list.Position.Y) * hidden;
        scrolled = Math.Min(Math.Max(scrolled, top + row.Rect.Size.Y + Margin - view), top - Margin);
        _list.Position = new(0, 1 - Math.Clamp(scrolled / hidden, 0, 1));
    }

    protected override void OnUpdate()
    {
        var height = Screen.Landscape ? WideHeight : UprightHeight;
        if (_panel.Rect!.Height != height) _panel.Rect.Height = height;
    }

    /// <summary>Every word has to be in the heading, however it is written.</summary>
    void Find(string words)
    {
        var wanted = words.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var row in _rows)
            row.Object.SetActive(Array.TrueForAll(wanted, word => CultureInfo.InvariantCulture.CompareInfo.IndexOf(row.Heading, word, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0));
        _nothing.SetActive(!_rows.Exists(static row => row.Object.ActiveSelf));
        _list.Position = new(0, 1);
        // Whoever has found what he looked for wants to read it.
        if (wanted.Length > 0 && _rows.FindAll(static row => row.Object.ActiveSelf) is [var found]) Open(found);
    }

    public void OnWrite()
    {
        if (IsHiding) return;
        OnClose();
        VuzHelpshift.ShowConversation();
    }

    public void OnClose()
    {
        if (!IsHiding) PopupPanelManager.Current?.HideSupportBox(this);
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}

public sealed class SupportQuestion : Component
{
    [Authored] UITextLanguage _heading;
    [Authored] Text _answer;
    [Authored] SceneObject _sheet, _arrow;

    public event Action? Clicked;

    public string Question { get; private set; } = "";
    public string Heading => LangConfig.Current.GetLangByKey($"support.{Question}.ask");

    /// <summary>Its answer is to be seen.</summary>
    public bool IsOpen
    {
        get => _sheet.ActiveSelf;
        set
        {
            _sheet.SetActive(value);
            _arrow.LocalAngles = new(0, 0, value ? -90 : 90);
        }
    }

    public void Show(string question)
    {
        Question = question;
        _heading.langKeyTail = question + ".ask";
        // Some tell where the player's files lie, or what lives cost.
        _answer.Content = LangConfig.Current.GetLangByKey($"support.{question}.answer", question == "lives" ? CommonConfig.diamondPriceOfFullEnergy : Folders.Data);
    }

    public void OnClick() => Clicked.Tell();
}
