namespace Town;

/// <summary>The account as older parts of the game read it, and the next visit of the balloon that drops bombs.</summary>
public sealed class PlayerDataManager
{
    Player.Player? _player;
    Player.SingleUse? _singleUse;

    public static PlayerDataManager Instance { get; } = new();

    /// <summary>Made from the account again each time; null before the game has begun. Setting it only keeps the name.</summary>
    public Player.Player? Player
    {
        get => moduleUser?.AsPlayer(0);
        set
        {
            if (value is { UserName: "" } && _player is not null) value.UserName = _player.UserName;
            _player = value;
        }
    }

    public Player.SingleUse PlayerSingleUse { get => _singleUse ??= new(); set => _singleUse = value; }

    public int GetPowerNumByPlayer(Player.Player? player) => player?.PowerNum ?? 0;

    public int GetCurPower() => GetPowerNumByPlayer(Player);

    public int GetCurPowerMax() => Player is { } player ? moduleTpl.GetAccountLevelTpl(player.Level)?.maxStamina ?? 1 : 1;

    public int GetNextLevelExp() => Player is { } player ? moduleTpl.GetAccountLevelTpl(player.Level + 1)?.levelUpExp ?? 0 : 0;

    /// <summary>Seconds until the next point of stamina.</summary>
    public int GetNextPowerAddTime()
    {
        if (moduleUser?.account is not { staminaRecInterval: > 0 and var interval } account) return 0;
        int since = (Now - account.lastStaminaRecTime) % interval;
        return since == 0 ? 0 : interval - since;
    }

    /// <summary>When the balloon comes by next, in the server's time; 0: not yet known.</summary>
    public int NextAirShipTime { get; set; }

    public void OnRpAirshipTime(Player.AirshipInfo info) => NextAirShipTime = info.AppearTime;

    public int CurrentAirshipBombTimes { get; set; }

    public void Clear() => (_player, _singleUse) = (null, null);
}
