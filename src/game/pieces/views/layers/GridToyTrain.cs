/*
 * Only carries the toy train's model on a scene object, without drawing or moving anything.
 */
namespace Brisklume;

[Unbuilt("the toy train on its track")]
public sealed class GridToyTrain : Component
{
    [Runtime] public ToyTrainModel model = null!;
}
