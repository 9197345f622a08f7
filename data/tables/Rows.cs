using System.Runtime.CompilerServices;

namespace Town;

/// <summary>A row with parameters by name. For each that has a meaning, its class has a property of that name.</summary>
public abstract class NamedParameters
{
    public string
        paraname1 = "", para1 = "", paraname2 = "", para2 = "", paraname3 = "", para3 = "", paraname4 = "", para4 = "",
        paraname5 = "", para5 = "";

    /// <summary>The first parameter of that name.</summary>
    public virtual string? GetParam(string? name) =>
        name == paraname1 ? para1 :
        name == paraname2 ? para2 :
        name == paraname3 ? para3 :
        name == paraname4 ? para4 :
        name == paraname5 ? para5 : null;

    // What those properties return: the parameter with their own name; null when there is none. Tables from elsewhere may have other names
    // for some, which are then known by their place, as in "Text() ?? para1".

    protected string? Text([CallerMemberName] string name = "") => GetParam(name);

    protected int? Number([CallerMemberName] string name = "") => Text(name) is { Length: > 0 } text ? text.ToInt() : null;

    /// <summary>Several, with "|" between them.</summary>
    protected string[]? Texts([CallerMemberName] string name = "") => Text(name) is { Length: > 0 } text ? text.Split('|') : null;
}

/// <summary>Whatever gives rewards: each has its id, number and kind at the same place.</summary>
public abstract class WithRewards
{
    public string[] rewardIds = [];
    public int[] rewardNums = [], rewardTypes = [];

    /// <summary>The rewards one by one.</summary>
    public IEnumerable<(string Id, int Type, int Count)> Rewards => rewardIds.Zip(rewardTypes, rewardNums);
}

/// <summary>A row that names what happens once it is finished, with parameters for that.</summary>
public abstract class WithEnding
{
    /// <summary>The names of its parameters: what takes the place of the finished object, and the item that a story gives.</summary>
    public const string TO = "to", ITEM = "itemId";

    public string
        endLogic = "", endParaname1 = "", endPara1 = "", endParaname2 = "", endPara2 = "", endParaname3 = "", endPara3 = "",
        endParaname4 = "", endPara4 = "";

    /// <summary>What may take the place of the finished object. Empty when nothing does.</summary>
    public (OBJECT_TYPE Type, string Id)[] SuccessorIds() => endLogic != QMConfig.END_LOGIC_TYPE_CHANGETO ? [] :
    [
        .. from pair in new[] { (endParaname1, endPara1), (endParaname2, endPara2), (endParaname3, endPara3), (endParaname4, endPara4) }
           where pair.Item1 == TO
           from entry in pair.Item2.Split(';', StringSplitOptions.RemoveEmptyEntries)
           let parts = entry.Split('|')
           where parts.Length == 2
           select ((OBJECT_TYPE)parts[0].ToInt(), parts[1])
    ];
}
