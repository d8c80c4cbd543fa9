/*
 * Asks a generator for pieces under one condition at a time and writes the answers as letters. Red
 * jelly is the only weighted piece that can come, so where the default condition is empty an r
 * means that the tested condition gave nothing. The expected string is also the script: each of
 * its letters causes one request, each space a new round.
 */
using WqKit;

namespace BoardTests;

public class GeneratorTests : StageTest
{
    /// <summary>What a generator gives, a letter for each request; a space begins a round with a swap.</summary>
    [Theory]
    [InlineData("a queue comes first, so many times", """geneConditionDefault: [], geneConditionPresetQueue: { presetQueue: [{ type: 1, color: 2 }, { type: 3 }], cycleTimes: 2 }""", "JCJCrr rr")]
    [InlineData("every so many swaps", """geneConditionDefault: [], geneConditionRound: [{ element: { type: 3 }, maxSpawnPerRound: 1, initCountDown: 2, minInterval: 3, maxInterval: 3 }]""", "rr rr Cr rr rr Cr")]
    [InlineData("no tickets without a train", """geneConditionDefault: [], geneConditionRound: [{ element: { type: 40 }, maxSpawnPerRound: 1, minInterval: 1, maxInterval: 1 }]""", "rr rr")]
    [InlineData("as long as the swap destroys none", """geneConditionDefault: [], geneConditionElim: [{ element: { type: 3 }, maxSpawnPerRound: 1 }]""", "rr Cr Cr")]
    [InlineData("while the level still needs them", """geneConditionDefault: [], geneConditionKeep: [{ element: { type: 3 }, minOnBoard: 1 }]""", "CCCC CCCC")]
    [InlineData("no more than so many", """geneConditionDefault: [{ element: { type: 1, color: 1 }, maxSpawnPerRound: 2, maxSpawnTotal: 3 }]""", "rr--- r--")]
    public void A_condition_gives(string what, string condition, string expected)
    {
        // The interval case reads as follows: a countdown of 2 lets two rounds pass, the third
        // gives a cupcake, and an interval of 3 puts the next into the sixth. With a limit of 2 a
        // round and 3 in all, the last case gives two, then one, then nothing, written as a dash.
        var board = new PlayedBoard("""
            b y b y
            y b y b
            b y r y
            """, targets: "CupCake: 9", more: $"seed: {{ itemGeneratorManager: {{ UseNewMethod: true, weightedItems: [{{ element: {{ type: 1, color: 1 }}, weight: 5 }}], itemGenerators: [{{ generatorID: 1, {condition} }}] }} }}");
        var given = string.Join(' ', expected.Split(' ').Select((round, i) =>
        {
            // The first round comes before any swap. Later ones are set up as following a swap,
            // and only then is the successful switch reported.
            board.Level.SetupGenerators(i > 0, true);
            if (i > 0) ModelBinder.OnPropChanged(nameof(ModelPropKey.SuccessfulSwitch), null);
            return string.Concat(round.Select(_ => board.Level.GenerateOneElement(board[2, 0])?.name switch { null => "-", "JellyRed" => "r", "CupCake" => "C", _ => "J" }));
        }));
        // Not Assert.Equal, so that the message can name the case.
        Assert.True(expected == given, $"{what}: expected {expected}, but it gives {given}");
    }

    [Fact]
    public void What_has_no_weight_never_comes_even_when_its_colour_is_held_back()
    {
        var board = new PlayedBoard("r", more: """
            seed: { itemGeneratorManager: { UseNewMethod: true, itemGenerators: [{ generatorID: 1, geneConditionDefault: [] }],
              weightedItems: [{ element: { type: 1, color: 1 }, weight: 5 }, { element: { type: 38, color: 1 }, weight: 0 }] } }
            """);
        board.Level.SetupGenerators(false, true);
        // Pieces are drawn by chance, so one request would prove little; sixty must all avoid the
        // red piece of weight 0.
        Assert.All(Enumerable.Range(0, 60), _ => Assert.Equal("JellyRed", board.Level.GenerateOneElement(board[0, 0])?.name));
    }
}
