namespace Town;

/// <summary>The star plate: a small plate on the player's card with three gems, which help in the guild mine.</summary>
public sealed class ModuleDreamStarPlate : ModuleBase
{
    public const string EVENT_PLATE_UPDATE = nameof(EVENT_PLATE_UPDATE);

    const string LAST_LEVEL = "LastShowDreamStarPlateLevel";

    RespDreamStarPlate.Plate? _plate;
    List<RespDreamStarPlate.Gem>? _gems;
    List<RespDreamStarPlate.Background>? _backgrounds;

    public static string DEFAULT_BG => Settings.DreamStarPlateDefaultBackground;

    /// <summary>Everything that upgrades of gems cost.</summary>
    public List<string> materials => field ??= moduleTpl.GetDreamStarPlateGemLevelMaterials();

    public override void Init()
    {
        Watch<RespDreamStarPlate.Plate>(_DreamStarPlateUpdate);
        Watch<RespDreamStarPlate.Background>(_DreamStarPlateBackgroundUnlock);
    }

    public override void ClearUserCache() => (_plate, _gems, _backgrounds) = (null, null, null);

    /// <summary>Loads the plate. The game starts even if that fails.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetDreamStarPlateData();
        return true;
    }

    // ---- what there is

    /// <summary>The player's plate; null until the server has sent it.</summary>
    public RespDreamStarPlate.Plate? GetCurPlateData() => _plate;

    public int GetLevel() => _plate?.level ?? 0;

    public bool IsUnlocked() => GetLevel() > 0;

    public RespDreamStarPlate.Gem? GetGemData(string tplId) => _gems?.Find(gem => gem.tplId == tplId);

    public int GetGemLevel(string tplId) => GetGemData(tplId)?.level ?? 0;

    public RespDreamStarPlate.Background? GetBackgroundData(string tplId) => _backgrounds?.Find(sky => sky.tplId == tplId);

    public int GetBackgroundCount() => _backgrounds?.Count ?? 0;

    /// <summary>Whether a gem can be upgraded: a DREAMSTARPLATE_GEMSTATUS. One that isn't owned yet can be made out of dust.</summary>
    public int GetGemStatus(string tplId)
    {
        if (moduleTpl.GetDreamStarPlateGemLevelTpl(tplId, GetGemLevel(tplId) + 1) is not { } next)
            return QMConfig.DREAMSTARPLATE_GEMSTATUS_MAXLEVEL;
        return next.costIds.Zip(next.costNums).All(static cost =>
                BagDataManager.Instance.GetItemCountById(cost.First.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL) >= cost.Second)
            ? QMConfig.DREAMSTARPLATE_GEMSTATUS_CANUPGRADE
            : QMConfig.DREAMSTARPLATE_GEMSTATUS_CANNOTUPGRADE;
    }

    /// <param name="other">The plate of another player on which the gem lies; null for the player's own.</param>
    public string[]? GetGemIcon(string tplId, RespDreamStarPlate.Plate? other = null)
    {
        if (moduleTpl.GetDreamStarPlateGemTpl(tplId) is null) return null;
        int level = other is null ? GetGemLevel(tplId) : other.gems?.FirstOrDefault(gem => gem.tplId == tplId)?.level ?? 0;
        return moduleTpl.GetDreamStarPlateGemLevelTpl(tplId, level)?.icon;
    }

    public bool IsGemUpgradeMaterial(string itemId) => materials.Contains(itemId);

    public bool HasGemUpgradeMaterial(IEnumerable<string> rewardIds) => rewardIds.Any(IsGemUpgradeMaterial);

    // ---- what there is to do

    public bool HasNewBackgrounds() => _backgrounds?.Exists(static sky => sky.isNew) == true;

    public bool CanUpgradeAnyGems() =>
        moduleTpl.GetDreamStarPlateGemTplIds().Exists(id => GetGemStatus(id) == QMConfig.DREAMSTARPLATE_GEMSTATUS_CANUPGRADE);

    /// <summary>Whether the player can change the plate, which isn't possible during a run in the guild mine.</summary>
    public bool CanEdit() => string.IsNullOrEmpty(moduleGuildMine.GetMapInfo()?.currStageId);

    /// <summary>Whether there is something new to do on the plate.</summary>
    public bool ShowNotice() => IsUnlocked() && CanEdit() && (CanUpgradeAnyGems() || HasNewBackgrounds());

    public bool CanShowLevelUp() => _plate is { } plate && moduleUser.GetConfig(LAST_LEVEL, 1) < plate.level;

    public void UpdateShowLevelUp()
    {
        moduleUser.SetConfig(LAST_LEVEL, GetLevel());
        DispatchEvent(EVENT_PLATE_UPDATE);
    }

    /// <summary>Opens the page for upgrades as soon as no window is in the way, if a gem can be upgraded.</summary>
    public void CheckUpgradeViewPopUp()
    {
        if (IsUnlocked() && CanEdit() && CanUpgradeAnyGems())
            GUIManager.Instance.WhenFree(static () => DreamStarPlateSetView.Show(QMConfig.DREAMSTARPLATE_PAGE_UPGRADEGEM)).Forget();
    }

    public void RemoveBackgroundNewSign(string id)
    {
        if (GetBackgroundData(id) is not { isNew: true } sky) return;
        sky.isNew = false;
        DispatchEvent(EVENT_PLATE_UPDATE);
    }

    // ---- requests

    public async Task<bool> GetDreamStarPlateData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetDreamStarPlateData()) is not { data: { } owned }) return false;
        StorePlate(owned.plate ?? new());
        _gems = owned.gems ?? [];
        _backgrounds = owned.backgrounds ?? [];
        if (moduleTpl.GetDreamStarPlateBackgroundTpl(DEFAULT_BG) is null) return true;
        _backgrounds.RemoveAll(static sky => sky.tplId == DEFAULT_BG);
        _backgrounds.Insert(0, new() { tplId = DEFAULT_BG, isNew = false });
        return true;
    }

    void StorePlate(RespDreamStarPlate.Plate plate)
    {
        if (string.IsNullOrEmpty(plate.background)) plate.background = DEFAULT_BG;
        _plate = plate;
    }

    /// <param name="tplIds">For each slot a gem that the player owns, or an empty text.</param>
    public Task<bool> UpdateDreamStarPlateGems(string[] tplIds)
    {
        if (_plate is null || tplIds is not { Length: RespDreamStarPlate.Plate.SLOTS }
                || !tplIds.All(id => id == "" || GetGemData(id) is not null))
            return Task.FromResult(false);
        _plate.gemIds = tplIds;
        return Save(new ReqUpdateDreamStarPlateGems(tplIds));
    }

    public Task<bool> UpdateDreamStarPlateBackground(string tplId)
    {
        if (_plate is null || GetBackgroundData(tplId) is null) return Task.FromResult(false);
        _plate.background = tplId;
        return Save(new ReqUpdateDreamStarPlateBackground(tplId));
    }

    /// <summary>Tells the server what the plate already shows. If it refuses that, the plate is loaded anew.</summary>
    async Task<bool> Save(Request request)
    {
        DispatchEvent(EVENT_PLATE_UPDATE);
        if (await moduleNet.SendAsync(request)) return true;
        if (await GetDreamStarPlateData()) DispatchEvent(EVENT_PLATE_UPDATE);
        return false;
    }

    public async Task<bool> UpgradeDreamStarPlateGem(string tplId)
    {
        if (await moduleNet.SendOnceAsync(new ReqUpgradeDreamStarPlateGem(tplId)) is not { } reply) return false;
        if (GetGemData(tplId) is { } gem) gem.level = reply.level;
        else _gems?.Add(new() { tplId = tplId, level = reply.level });
        moduleView.ShowStaticTipsWithId("ui.dreamstarplate.tips.gemupgrade", HUDController.NEWS);
        DispatchEvent(EVENT_PLATE_UPDATE);
        return true;
    }

    // ---- pushes

    void _DreamStarPlateUpdate(JObject? body)
    {
        if (!moduleUser.gameInited || Json.Read<RespDreamStarPlate.Plate>(body?["data"]) is not { } plate) return;
        StorePlate(plate);
        if (CanShowLevelUp())
        {
            GUIManager.Instance.WhenFree(DreamStarPlateUpgradeView.Show).Forget();
            UpdateShowLevelUp();
        }
        else DispatchEvent(EVENT_PLATE_UPDATE);
    }

    void _DreamStarPlateBackgroundUnlock(JObject? body)
    {
        if (!moduleUser.gameInited || Json.Read<RespDreamStarPlate.Background>(body?["data"]) is not { } sky) return;
        sky.isNew = true;
        if (GetBackgroundData(sky.tplId) is null) _backgrounds?.Add(sky);
        DispatchEvent(EVENT_PLATE_UPDATE);
        if (moduleTpl.GetDreamStarPlateBackgroundTpl(sky.tplId) is not null)
            GUIManager.Instance.WhenFree(() => DreamStarPlateNewView.Show(sky.tplId)).Forget();
    }
}
