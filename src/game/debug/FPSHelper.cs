namespace Brisklume;

[Unbuilt("the frame-rate meter")]
public static class FPSHelper
{
    /// <summary>Names the record that begins next.</summary>
    public static string nextEventType { get; set; } = "";
    public static void StartEventRecord(string eventType) { }
    public static void EndEventRecord() { }
}
