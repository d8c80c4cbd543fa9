/*
 * Opens and closes the two boxes for players' questions and letters. Show and Hide get the same
 * Box entry, a panel type with its path; a box passes itself to be hidden, and the question
 * travels as data.
 */
namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        public static readonly Box SupportBox = new(PopupPanelType.Default, "Popup/SupportBox");
        public static readonly Box RatingGameFeedbackBox = new(PopupPanelType.RatingGameFeedbackBox, "Popup/RatingGameFeedbackBox");
    }

    /// <param name="question">The one whose answer is open, if any.</param>
    public void ShowSupportBox(string question) => Show(Boxes.SupportBox, question);
    public void HideSupportBox(PopupPanel box) => Hide(box, Boxes.SupportBox);
    public void ShowRatingGameFeedbackBox() => Show(Boxes.RatingGameFeedbackBox);
    public void HideRatingGameFeedbackBox(PopupPanel box) => Hide(box, Boxes.RatingGameFeedbackBox);
}
