namespace Brisklume;

/// <summary>Letters that the game writes itself.</summary>
public sealed class LocalMailsConfig
{
    public static LocalMailsConfig Current { get; private set; } = new();

    /// <summary>By their ids; the letter of a version is named after it.</summary>
    public IReadOnlyDictionary<string, LocalMailItem> MailsData { get; private init; } = new Dictionary<string, LocalMailItem>();

    public static void Init()
    {
        var letters = new Dictionary<string, LocalMailItem>();
        ConfigTable.ForEach(ConfigTable.Read("localMails", "LocalMailsConfig::Init"), "LocalMailsConfig::Init",
            (id, row) => letters[id] = new(row.GetString("Content", ""), row.GetString("Attachment", ""), row.Texts("Photo")));
        Current = new() { MailsData = letters };
    }

    public LocalMailItem? GetLocalMailData(string id) => MailsData.GetValueOrDefault(id);
}

/// <param name="Content">The keys of title and text, with a line between them.</param>
/// <param name="Attachment">What lies in it, as the code of a reward.</param>
public sealed record LocalMailItem(string Content, string Attachment, IReadOnlyList<string> Photo);
