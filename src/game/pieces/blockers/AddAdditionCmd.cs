namespace Brisklume;

/// <summary>Shows a layer that has come under a piece, or has grown thicker.</summary>
/// <param name="replaced">What lay there before, if anything did.</param>
public sealed class AddAdditionCmd(AdditionModel addition, AdditionModel? replaced) : PieceCommand
{
    public override void Start()
    {
        if (Board is not { } board) return;
        if (addition != replaced)
        {
            board.DestroyItem(board.GetAddition(replaced), true);
            board.AddItem(AssetUtility.CreateAddition(addition));
        }
        board.GetAddition(addition)?.OnHPChange();
    }

    public override void Update(float deltaTime) => Done();
}
