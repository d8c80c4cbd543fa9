/*
 * Takes calls for support pages by name and shows nothing.
 */
namespace Brisklume;

[Unbuilt("the pages of the customer support")]
public static class VuzHelpshift
{
    public static void ShowSingleFAQ(string article) { }
    public static void ShowFAQSection(string section) { }
}
