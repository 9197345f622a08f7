namespace Town;

/// <summary>A raft with a channel on it: every tap turns it by a quarter.</summary>
[ForBuildings(BuildType.IceFloes)]
public class BuildIceFloesGameObject : BuildBaseIceFloesGameObject
{
    protected override void UpdateShowStatus() => SetModelName(m_data.GetResName());

    public override bool AnswersVisitors => true;

    public override void OnClick() => Turn().Forget();

    async Task Turn()
    {
        var module = moduleMap;
        if (module.IsIceFloesRotating()) return;
        bool allPass = false;
        module.StartRotateIceFloes();
        if (CheckCost() && moduleTpl.GetMapBuildingTpl(GetConfigID()) is { } row)
        {
            string mapId = module.curMapId;
            await this.TurnOnce(row);
            if (!module.IsStillOn(mapId)) return; // entering a map frees the next turn
            bool visiting = moduleOtherUser.Viewing;
            allPass = CheckPass(isChange: true, !visiting);
            if (allPass) Log.Info("=============== ice floes all pass!!!");
            if (allPass && visiting && module.GetRotatingTime() >= 0)
                moduleView.ShowStaticTips(
                    UtilsFunc.I18n("ui.tips.icefloespass", UtilsFunc.FormatCooldownTime(module.GetRotatingTime(), onlyDays: false)),
                    "ice_floes");
            if (!visiting)
            {
                await module.RotatingIceFloes(mapId, $"{GetID()}", m_data.style, allPass);
                CsNetworkHandler.CheckEnengyChange(false);
            }
        }
        module.EndRotateIceFloes(allPass);
    }
}

/// <summary>Where the water has to arrive.</summary>
[ForBuildings(BuildType.IceFloesExit)]
public class BuildIceFloesExitGameObject : BuildBaseIceFloesGameObject
{
    protected override Waterway.Kind Kind => Waterway.Kind.Exit;

    /// <summary>Returns true, too, if the water was here before this exit began to wait for it.</summary>
    public override bool CheckPass(bool isChange, bool checkStatus) =>
        base.CheckPass(isChange, checkStatus) || (isPass && Counts(checkStatus));

    public bool Counts(bool checkStatus) => !checkStatus || m_data.status == Waterway.WAITS;
}
