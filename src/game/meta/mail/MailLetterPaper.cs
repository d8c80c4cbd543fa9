using System.Collections;

namespace Brisklume;

/// <summary>A letter on paper, with its stamp, its photos and what lies in it.</summary>
public sealed class MailLetterPaper : PopupPanel
{
    const int MostPhotoBytes = 4 << 20;

    /// <summary>The shortest paper, and what it has above and below the words.</summary>
    const float Shortest = 640, AroundWords = 320;

    public Text title, salutationText, contentText, signatureText, claimBtnText, address;

    /// <summary>All that is written from the salutation to the signature. The paper is as long as that needs.</summary>
    public Layout words;

    /// <summary>What is won, and how many of it.</summary>
    public SceneObject reward;
    public SystemAwardItemView rewardItem;
    public FlyProp flyProp;

    /// <summary>A photo alone is larger than two.</summary>
    public Image singlePhoto;
    public Image[] photos = [];

    /// <summary>Of the game's own letters, and of those from its makers.</summary>
    public SceneObject localStamp, serverStamp;

    MailData _mailData;
    Routine? _loading;
    bool _claimed;

    public static MailLetterPaper? current { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        current = this;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (ReferenceEquals(current, this)) current = null;
    }

    public override bool CanEscape() => EscapeBy(Close);

    protected override void OnShowEffectStart()
    {
        MailManager.current.OnMailPaperShowFinish(this);
        base.OnShowEffectStart();
    }

    public void Init(MailData mail)
    {
        (_mailData, _claimed) = (mail, false);
        var award = mail.systemAwardItem;
        reward.SetActive(award != null);
        if (award != null)
        {
            rewardItem.UpdateView(award);
            flyProp.item = award;
        }
        claimBtnText.Content = LangConfig.Current.GetLangByKey(award != null ? "claimbutton" : "common.ok");
        title.Content = mail.title;
        var parts = mail.content.Split('|');
        (salutationText.Content, contentText.Content, signatureText.Content) = parts.Length == 3 ? (parts[0], parts[1], parts[2]) : ("", string.Join('\n', parts), "");
        var (begin, end) = Text.HasRightToLeft(contentText.Content) ? (TextAlign.Right, TextAlign.Left) : (TextAlign.Left, TextAlign.Right);
        title.Align = salutationText.Align = contentText.Align = begin;
        signatureText.Align = end;
        foreach (var part in new[] { salutationText, signatureText }) part.Object.SetActive(part.Content != "");
        words.Arrange();
        mainContent!.Rect!.Height = MathF.Max(Shortest, words.Object.Rect!.Height + AroundWords);
        localStamp.SetActive(mail.IsLocalMail);
        serverStamp.SetActive(!mail.IsLocalMail);
        address.Content = LangConfig.Current.GetLangByKey("Postcard_Address");
        _loading?.Stop();
        _loading = StartRoutine(ShowPhotos([.. mail.urlList.Select(static url => url.Trim()).Where(static url => url != "")]));
    }

    /// <summary>Each appears when it has come; one that never comes leaves no frame.</summary>
    IEnumerator ShowPhotos(List<string> urls)
    {
        foreach (var place in photos.Append(singlePhoto)) place.Object.SetActive(false);
        address.Object.SetActive(urls.Count == 0);
        foreach (var (url, place) in urls.Zip(urls.Count == 1 ? [singlePhoto] : photos))
        {
            Picture? picture;
            if (url.StartsWith("http://", StringComparison.OrdinalIgnoreCase) || url.StartsWith("https://", StringComparison.OrdinalIgnoreCase))
            {
                var request = new WebRequest(url) { MostBytes = MostPhotoBytes }.Send();
                yield return request;
                picture = request.Succeeded && TextureFiles.Read(request.Bytes) is { } texture ? new Picture { Texture = texture, Size = new(texture.Width, texture.Height), Max = new(texture.Width, texture.Height) } : null;
            }
            else
            {
                // Only a name: it never leads out of the folder.
                var load = AssetUtility.CreateLocalMailPhoto(Path.GetFileName(url));
                yield return load;
                picture = load.Asset;
            }
            place.Picture = picture;
            place.Object.SetActive(picture != null);
        }
    }

    /// <summary>What lies in it flies to where it is counted.</summary>
    public void OnClaim()
    {
        if (_claimed || IsHiding) return;
        _claimed = true;
        MailManager.current.Claim(_mailData);
        if (reward.ActiveSelf) flyProp.Fly();
        Close();
    }

    public void Close() => PopupPanelManager.Current!.HideMailLetterPaper(this, PopupPanelCloseType.Close);
}
