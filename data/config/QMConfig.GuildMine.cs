/*
 * Names the states, buffs, tools and plate parts that code of the guild mine compares with. The
 * constants have no logic; several groups use the same small numbers or similar texts for
 * different things, so a value means something only together with its group.
 */
namespace Town;

// The guild mine and the dream star plate.
public static partial class QMConfig
{
    /// <summary>
    /// EXIT is the highest number, so "at least JOIN" also holds for someone who has left.
    /// </summary>
    public const int
        GUILDMINE_STATUS_TYPE_NOTJOIN = 0, GUILDMINE_STATUS_TYPE_JOIN = 1, GUILDMINE_STATUS_TYPE_REWARD = 2,
        GUILDMINE_STATUS_TYPE_EXIT = 3;

    public const int GUILDMINE_MAP_STATUS_CLOSE = 0, GUILDMINE_MAP_STATUS_DOING = 1, GUILDMINE_MAP_STATUS_DONE = 2;
    public const string GUILDMINE_MAPTYPE_QUESTION = "Question";

    public const string
        GUILDMINE_BUFFTYPE_NORMAL = "normal", GUILDMINE_BUFFTYPE_INHERENT = "inherent", GUILDMINE_BUFFTYPE_GREEDY = "greedy",
        GUILDMINE_BUFFTYPE_INDIFFERENT = "indifferent";

    /// <summary>
    /// Not the same as GMINELIGHTHOUSE below, which is "gMineLighthouse".
    /// </summary>
    public const string GUILDMINE_BUFF_LIGHTHOUSE = "lighthouse";

    public const string
        GUILDMINE_BUFF_QUALITY_GREEN = "green", GUILDMINE_BUFF_QUALITY_BLUE = "blue", GUILDMINE_BUFF_QUALITY_PURPLE = "purple",
        GUILDMINE_BUFF_QUALITY_RED = "red", GUILDMINE_BUFF_QUALITY_ORANGE = "orange";

    /// <summary>
    /// "addAccountAttr" is also the value of BUFF_LOGIC_ADDACCOUNTATTR, so a comparison with either
    /// constant matches both.
    /// </summary>
    public const string
        GMINE_BUFF_LOGIC_ADDACCOUNTATTR = "addAccountAttr", GMINE_BUFF_LOGIC_RESOURCEDROPBYITEM = "resourceDropByItem";

    // What a buff of the mine changes.
    public const string
        GMINEBUFFTOOLSHOVEL = "gMineBuffToolsShovel", GMINEBUFFTOOLAXE = "gMineBuffToolsAxe",
        GMINEBUFFTOOLHOE = "gMineBuffToolsHoe", GMINESHOPDISCOUNT = "gMineShopDiscount", GMINESHOPADDCOUNT = "gMineShopAddCount",
        GMINESHOPREDUCTION = "gMineShopReduction", GMINESHOPLIBID = "gMineShopLibId", GMINERECOVERY = "gMineRecovery",
        GMINEBUILDINGCOST = "gMineBuildingCost", GMINEAWAKEVALUEADDRATIO = "gMineAwakeValueAddRatio",
        GMINECAMPADDSPIRITUAL = "gMineCampAddSpiritual", GMINERESDROPCRITICALVAL = "gMineResDropCriticalVal",
        GMINELIGHTHOUSE = "gMineLighthouse", GMINEBUFFTOOLSALL = "gMineBuffToolsAll", GMINEAWAKESHIELD = "gMineAwakeShield",
        GMINESTARPLATESHOPDISCOUNT = "gMineStarPlateShopDiscount", GMINESTARPLATEBUILDINGCOST = "gMineStarPlateBuildingCost";

    /// <summary>
    /// These name the tools themselves: "gMineToolsAxe" here, but "gMineBuffToolsAxe" for the buff
    /// above.
    /// </summary>
    public const string
        GUILDMINE_TOOLSATTR_SHOVEL = "gMineToolsShovel", GUILDMINE_TOOLSATTR_AXE = "gMineToolsAxe",
        GUILDMINE_TOOLSATTR_HOE = "gMineToolsHoe", GUILDMINE_TOOLSATTR_ITEMCOUNT = "gMineItemMax",
        GUILDMINE_TOOLSATTR_SPIRITUAL = "gMineSpiritualMax";

    /// <summary>
    /// Positions and part types are counted apart: the background is 3 as a position but 2 as a
    /// PARTTYPE, and 2 as a position is BOTTOM.
    /// </summary>
    public const int
        DREAMSTARPLATE_PARTPOS_UPLEFT = 0, DREAMSTARPLATE_PARTPOS_UPRIGHT = 1, DREAMSTARPLATE_PARTPOS_BOTTOM = 2,
        DREAMSTARPLATE_PARTPOS_BG = 3;

    public const int DREAMSTARPLATE_PAGE_EDITGEM = 0, DREAMSTARPLATE_PAGE_EDITPLATE = 1, DREAMSTARPLATE_PAGE_UPGRADEGEM = 2;
    public const int DREAMSTARPLATE_PARTTYPE_GEM = 1, DREAMSTARPLATE_PARTTYPE_BG = 2;

    /// <summary>
    /// Zero is the state that allows an upgrade, so a test for "not 0" means that the gem can't be
    /// upgraded.
    /// </summary>
    public const int
        DREAMSTARPLATE_GEMSTATUS_CANUPGRADE = 0, DREAMSTARPLATE_GEMSTATUS_MAXLEVEL = 1,
        DREAMSTARPLATE_GEMSTATUS_CANNOTUPGRADE = 2;

    /// <summary>
    /// Counting starts at 1, so 0 is neither kind of end.
    /// </summary>
    public const int DREAM_END_TYPE_SPIRITUAL = 1, DREAM_END_TYPE_ACTIVE = 2;
}
