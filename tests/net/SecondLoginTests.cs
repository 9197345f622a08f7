using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>What pushes have told the client during a long game is the same as what the next login tells.</summary>
public sealed class SecondLoginTests : RandomGame
{
    /// <summary>Fields that may differ: they belong to the login, change with time, note what the player has looked at, are fetched when a
    /// window opens, or only matter on arrival at a map. Coming home counts as a deed, too.</summary>
    static readonly Regex Passing = new(string.Join('|',
    [
        "Time", "stamina", "\\.lang", "_isAdReady", "_jPushSeq", "countDown", "\\.time", "\\.key", "elapsed", "lastEntry",
        "Changes", "Version", "_flowData", "_riftCanOpen", "_dictProduct.*(status|_type)",
        "isNew", "_newTagList", "_isCheck", "_isLetterShown", "Viewed", "isClickHide", "_mayPop", "_quietUntil", "UIState", "awaitBuildIds",
        "_recharged", "_giftBase", "_statistics", "_progress", "_dictBuildingData", "_reports", "shopCanBuy", "_hasFetched",
        "_dictItemByPosition", "currentMapId", "_advLevelData", "update_laser", "_drawing", "moduleGuildMine.isInit", "_unlockedBadges",
        "_recoveryItems", "cellarQuestion", "needCalculate", "moduleMaze._score", "Rank", "lastScore", "guildOpen", "guildId",
        "_showBadges", "viewMapId", "_isStopPop", "fristOpenMerchant", "lastShow", "GuideArrow", "_isPopupWindow", "HasGainedExperience",
        "isOpenScoreRewardView", "_receivingPush", "itemHuntingItemId", "addLiked",
        "_taskActivityScoreDict", "_dictApplys.*(garden|lottery)", "_findedInteractiveTargetIds", "_rewardAdOpened", "moduleMap._way",
        "_fogData", "_guildMineMapInfo\\.buffList", "_dictMapInfo\\[7\\d\\d\\]\\.status" // of a dream
    ]));

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(12)]
    public void Who_has_played_about_finds_everything_as_he_left_it(int seed) => ComeBackLater(seed);

    /// <summary>For "./bench soak": all prepared accounts.</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Seeds), 0)]
    public void Whoever_has_played_about_finds_everything_as_he_left_it(int seed) => ComeBackLater(seed);

    void ComeBackLater(int seed)
    {
        Play(seed);
        Player.Node.Destroy();
        ComeBack(); // from here on the first login's gifts and greetings are over
        var player = RandomPlayer.Start(seed);
        Step(90 * 60);
        player.Node.Destroy();
        Until(static () => IsOnMap || IsAtTitle, 90);
        if (IsAtTitle) ComeBack(); // the random player has signed out
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        if (moduleMap.curMapId != "1") moduleMap.SwitchMap("1", force: true); // every login begins there
        Until(static () => IsOnMap && moduleMap.curMapId == "1");
        Step(10 * 60); // until everybody at work is done
        var before = Known();
        ComeBack();
        var after = Known();
        string[] changed = [.. before.Where(fact => after.TryGetValue(fact.Key, out string? now) && now != fact.Value)
            .Select(fact => $"{fact.Key}: {fact.Value}, then {after[fact.Key]}")];
        Assert.True(changed is [], string.Join('\n', changed));
    }

    void ComeBack()
    {
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1); // the player may have withdrawn it
        StartObject.Restart();
        Step(5);
        Until(static () => IsOnMap, 90);
        Step(200);
    }

    /// <summary>All that the modules know of the player, by the path of each field.</summary>
    static Dictionary<string, string> Known()
    {
        var known = new Dictionary<string, string>();
        foreach (var field in typeof(ZOZire).GetFields(BindingFlags.Static | BindingFlags.Public))
            if (field.GetValue(null) is ModuleBase module and not (ModuleNet or ModuleTemplate or ModuleView
                    or ModuleLanguage or ModuleUpdate))
                Note(field.Name, module);
        return known;

        void Note(string path, object? value)
        {
            if (value is null or Delegate or EngineObject or Task || path.Count(static letter => letter == '.') > 6
                    || Passing.IsMatch(path))
                return;
            var type = value.GetType();
            if (value is string or JToken || type.IsPrimitive || type.IsEnum) known[path] = $"{value}";
            else if (value is IDictionary table)
                foreach (DictionaryEntry line in table) Note($"{path}[{line.Key}]", line.Value);
            else if (value is IEnumerable<string> names) known[path] = string.Join(' ', names.Order()); // each game has its own order
            else if (value is IEnumerable list)
                foreach (var (i, one) in list.Cast<object?>().Index()) Note($"{path}[{i}]", one);
            else if (type.Assembly != typeof(object).Assembly && !type.IsDefined(typeof(TableAttribute)))
                for (var level = type; level != typeof(ModuleBase) && level != typeof(object) && level is not null; level = level.BaseType)
                    foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic
                            | BindingFlags.DeclaredOnly))
                        if (!typeof(ModuleBase).IsAssignableFrom(field.FieldType)) Note($"{path}.{field.Name}", field.GetValue(value));
        }
    }
}
