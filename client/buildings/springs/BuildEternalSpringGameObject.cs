namespace Town;

/// <summary>A spring that gives something again and again, and something better once it has been improved.</summary>
[ForBuildings(BuildType.EternalSpring)]
public class BuildEternalSpringGameObject : BuildGameObject
{
    RespCommon.EternalSpringData? _data;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        ReadData();
        Listen(moduleMap, ModuleMap.EVENT_ETERNAL_SPRING_UPDATE, ReadData);
    }

    /// <summary>Reads the state of the player's own spring. Those in other towns have none here.</summary>
    void ReadData() => _data = moduleOtherUser.Viewing ? null : moduleMap.GetEternalSpringData(GetID());

    static bool IsImproved(RespCommon.EternalSpringData spring) => spring.times >= 1;

    static bool IsReady(RespCommon.EternalSpringData spring) => Now >= (IsImproved(spring) ? spring.cooldown1 : spring.cooldown);

    public override void UpdatePerSecond()
    {
        if (_data is not { } spring || moduleTpl.GetEternalSpringTpl(GetConfigID()) is not { } row) return;
        UpdateCurrentOutputHuds(IsReady(spring) ? [(IsImproved(spring) ? row.itemId1 : row.itemId).ToInt()] : []);
    }

    public override void OnClick()
    {
        if (_data is not { } spring) return;
        if (IsReady(spring))
        {
            QuickTaps.IgnoreTapsBelow(Input.Position); // the second one of a double click doesn't ask for improvements
            moduleMap.GetEternalSpringReward($"{GetID()}").Forget();
        }
        else if (!IsImproved(spring)) EternalSpringUpdateView.Show(m_data);
        else Tell(UtilsFunc.I18n(build_config.desc), $"spring{GetID()}");
    }
}
