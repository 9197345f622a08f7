namespace Town;

/// <summary>The player's own record by numbers.</summary>
public sealed class PlayerDataManager
{
    Player.Player? _player;

    public static PlayerDataManager Instance { get; } = new();

    /// <summary>A new record without a name keeps the old one.</summary>
    public Player.Player? Player
    {
        get => _player;
        set
        {
            if (value is { UserName: "" } && _player is not null) value.UserName = _player.UserName;
            _player = value;
        }
    }

    public Player.SingleUse PlayerSingleUse { get => field ??= new(); set; }

    public int GetCurPower() => Player?.PowerNum ?? 0;

    public int GetCurPowerMax() => Player is null ? 1 : ZOZire.moduleTpl.GetAccountLevelTpl(Player.Level)?.maxStamina ?? 0;

    /// <summary>When the balloon comes by next, in the server's time; 0: not yet known.</summary>
    public int NextAirShipTime { get; set; }

    public void OnRpAirshipTime(Player.AirshipInfo info) => NextAirShipTime = info.AppearTime;

    public int CurrentAirshipBombTimes { get; set; }
}
