using Town.Server;

namespace Town.Tests;

/// <summary>A town that was saved before somebody changed the tables.</summary>
public sealed class OldTownTests : SightGame
{
    public OldTownTests() => IsProofread = false;

    /// <summary>Whichever rows are gone, the player gets in, can go on playing and still has everything.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Outlives_every_third_row_of_the_tables(int first)
    {
        ComeIn("gallery");
        Play("map", "101");
        var bag = Account.Stacks.Where(static stack => stack.position == 0).ToArray();
        StopServer();
        foreach (string file in Directory.GetFiles(Path.Combine(TestContent.Packed, "Template"), "*.json"))
            if (Path.GetFileNameWithoutExtension(file) is var table and not ("ModuleConfig" or "AccountLevelDict")
                    && !table.StartsWith("Language_"))
                Content.Table(table, Thin(File.ReadAllText(file), first));
        ServerLog.Clear();
        StartServerAgain();
        ComeInAgain();
        Play("map", "1");

        var heap = PlayerMap.Home(Account).Objects.First(item => item is { resourceType: QMConfig.MAPITEM_TYPE_RESOURCE, leftCost: > 0 }
            && Account.Tables.Row<TplMapResource>(item.resourceId) is not null);
        Ask(Clearing("1", heap.itemId, cost: 1));
        Assert.DoesNotContain(ServerLog, static line => line.Contains("refused") || line.Contains("Exception"));
        Assert.DoesNotContain(bag, stack => Account.Count(stack.tplId) < stack.stack);
        Errors.RemoveAll(static error => !error.Contains("Exception")); // the log may say what is missing
    }

    /// <summary>Removes every third row, but never number 1: without the home map there is no game.</summary>
    static string Thin(string table, int first)
    {
        var rows = JObject.Parse(table);
        foreach (var row in rows.Properties().Where((row, i) => i % 3 == first && row.Name != "1").ToArray()) row.Remove();
        return $"{rows}";
    }
}
