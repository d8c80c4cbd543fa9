using Brisklume;

namespace EventTests;

public class RememberedEventsTests : StageTest
{
    /// <summary>Or no event would come any more. One byte is enough.</summary>
    [Fact]
    public void A_damaged_file_is_as_good_as_none()
    {
        Directory.CreateDirectory(Folders.Data);
        File.WriteAllText(Folders.Data + "/activity_conf.db", """[{"activityID":7Streak"}]""");
        var remembered = new ActivityConfigDataModel();
        remembered.Deserialize();
        Assert.Empty(remembered.Data.list!);
    }
}
