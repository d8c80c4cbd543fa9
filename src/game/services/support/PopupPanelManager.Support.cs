namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        public static readonly Box SupportBox = new(PopupPanelType.Default, "Popup/SupportBox");
        public static readonly Box LetterBox = new(PopupPanelType.Default, "Popup/LetterBox");
    }

    /// <param name="question">The one whose answer is open, if any.</param>
    public void ShowSupportBox(string question) => Show(Boxes.SupportBox, question);
    public void HideSupportBox(PopupPanel box) => Hide(box, Boxes.SupportBox);
    public void ShowLetterBox() => Show(Boxes.LetterBox);
    public void HideLetterBox(PopupPanel box) => Hide(box, Boxes.LetterBox);
}
