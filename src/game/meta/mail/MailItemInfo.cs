namespace Brisklume;

/// <summary>One letter in the list.</summary>
public sealed class MailItemInfo : Component
{
    /// <summary>A letter that the player hasn't read yet, and one that he has.</summary>
    public Picture closed, open;

    public Image icon;
    public Text content;
    public SceneObject BtnRefuse, newMark;
    public HeadIcon headIcon;

    string _mailId = "";

    public void Init(MailData mail)
    {
        _mailId = mail.ID;
        content.Content = mail.title;
        icon.Picture = mail.IsNew ? closed : open;
        icon.Object.SetActive(mail.HaveContent);
        headIcon.Object.SetActive(!mail.HaveContent);
        if (!mail.HaveContent) headIcon.SetFaceBookId(mail.FromFbId, mail.AvatarId);
        BtnRefuse.SetActive(mail.mailType == MailData.EMailType.FriendRequest);
        newMark.SetActive(mail.IsNew);
    }

    public void Accept() => MailManager.current.Accept(_mailId);
    public void Refuse() => MailManager.current.Refuse(_mailId);
}
