namespace Town;

/// <summary>What members have given to the player.</summary>
public static class GuildRecvView
{
    [Unbuilt] public static void Show(List<RespCommon.GuildResHelpInfo>? helps) => UnbuiltAttribute.Window();
}
