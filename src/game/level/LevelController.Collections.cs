namespace Brisklume;

// What was hidden under the board and has come to light.
public sealed partial class LevelController
{
    /// <summary>Nothing covers these any more.</summary>
    public void CleanCollection()
    {
        foreach (var collection in level?.currGrid?.cleanCollections ?? [])
        {
            Engine.OnCleanCollectionModel(collection);
            PlayCollectionAnim(collection);
        }
    }

    /// <summary>It has been counted: its picture leaves the board for the bar.</summary>
    public void PlayCollectionAnim(CollectionModel collection)
    {
        if (currGridView.Alive() is not { } board || board.GetCollection(collection) is not { } view) return;
        board.ForgetCollection(collection);
        view.ShowCollected(level!.GetTargetIndexByItem(ItemType.Collection, (int)collection.type, ElementColor.None));
    }
}
