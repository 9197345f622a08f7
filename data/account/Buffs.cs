namespace Town;

/// <summary>Buffs, which make work easier for a while. Client and server follow the same rules.</summary>
public static class Buffs
{
    /// <summary>Whether a buff still lasts and works on this map.</summary>
    public static bool IsActive(RespCommon.Buff buff, TplMap map, int now) =>
        now < buff.endTime && buff.tpl is { } row
        && (row.mapIds.Length == 0 || row.mapIds.Contains(map.id))
        && (row.mapTypes.Length == 0 || row.mapTypes.Contains($"{map.type}"));

    /// <summary>The buffs that work now. Of each group only the strongest counts.</summary>
    public static List<RespCommon.Buff> Active(IEnumerable<RespCommon.Buff> buffs, TplMap? map, int now) =>
        map is null ? [] : [.. buffs.Where(buff => IsActive(buff, map, now)).GroupBy(static buff => buff.tpl!.group)
            .Select(static group => group.MaxBy(static buff => buff.tpl!.strength)!)];

    /// <summary>The share of the usual stamina that clearing takes. Discounts of one kind add up; the kinds (for all maps,
    /// for certain maps, for types of maps) multiply.</summary>
    public static float StaminaFactor(IEnumerable<RespCommon.Buff> active)
    {
        float paid = 1, all = 1;
        foreach (var kind in active.Select(static buff => buff.tpl!).Where(static row => row.logic == QMConfig.BUFF_LOGIC_ADDACCOUNTATTR)
                .GroupBy(static row => row.mapIds.Length > 0 ? 1 : row.mapTypes.Length > 0 ? 2 : 0))
        {
            paid *= 100 - kind.Sum(static row => row.mineStaminaDiscount.ToInt());
            all *= 100;
        }
        return paid / all;
    }

    /// <summary>What is left of a cost after a discount, at least 1.</summary>
    public static int Pay(int cost, float factor) => factor == 1 ? cost : Math.Max((int)Math.Floor(factor * cost + 1e-7), 1);
}
