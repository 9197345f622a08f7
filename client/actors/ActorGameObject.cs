using System.Collections;

namespace Town;

/// <summary>Somebody who stands or walks on the map: the player's characters, those who follow them, townspeople and traders.</summary>
public sealed partial class ActorGameObject : BaseGameObject
{
    const float FADE = 0.3f;

    public delegate void ActorClickHander();

    /// <summary>If set, a tap does only this, and the character has no bubble of their own.</summary>
    public ActorClickHander? ClickHandler;

    int _listensAs;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        f_logic_pos = data.logic_pos.vector2;
        ListenAs(data.trader_id);
        ShowNpcTalkUi();
    }

    /// <summary>Listens for changes of the player's goods if the character trades, else for new clothes.</summary>
    void ListenAs(int trader)
    {
        StopListening();
        _listensAs = trader;
        if (trader < 1)
        {
            Listen(moduleDressUp, ModuleDressUp.EVENT_COSTUME_UPDATE, RefreshRes);
            Listen(moduleDressUp, ModuleDressUp.EVENT_CHANGE_MODEL, RefreshRes);
            return;
        }
        GetSubmitStatus();
        foreach (string name in (string[])[EventConfig.BAG_INFO_UPDATE, EventConfig.TRADER_INFO_UPDATE, EventConfig.MAP_INFO_UPDATE])
            Listen(name, CheckSubmit);
    }

    /// <summary>Called when clothes have been changed. Shows the model with the current ones.</summary>
    public void RefreshRes(string name, object?[] param)
    {
        if (this.Exists()) SetModelName(moduleDressUp.GetResNameByNPCId($"{GetConfigID()}"));
    }

    public override void OnModelChanged()
    {
        ForgetModel();
        SetFacingDir(m_data.style == 0);
        SetFrontBack(true);
        SetNumOfDirs();
        CheckMineAnimations();
        OnModelHideChange(IsHideModel());
    }

    /// <summary>Forgets the model. Somebody else may have it by the time the next one is loaded.</summary>
    public override void OnModelRecycle() => ForgetModel();

    public override void OnPositionChanged() => f_logic_pos = m_data.logic_pos.vector2;

    protected override void Update()
    {
        if (moduleOtherUser.Viewing) return;
        UpdateParticleLayer();
        if (_listensAs != m_data.trader_id) ListenAs(m_data.trader_id); // the server has changed the trade
        UpdateBubbles();
    }

    public override void OnClick()
    {
        if (ClickHandler is { } handler) handler();
        else if (m_data.status == QMConfig.NPC_STATUS_NEEDITEM) SubmitItemView.Show(m_data);
        else if (m_data.status == QMConfig.NPC_STATUS_NORMAL) Greet();
        if (MinionBehaviorTree is { } tree) tree.IsClicked = true;
    }

    void Greet()
    {
        if (m_data.trader_id >= 1 && Trader is not null) TraderView.Show(GetID(), GetConfigID());
        else if (moduleHomeEvent.GetRelatedTaskId($"{GetID()}") is { Length: > 0 } task)
            TaskView.Show(task.ToInt(), moduleTask.GetOwnerMapId(task));
        else SayName();
    }

    /// <summary>Shows the character's name, unless they are speaking already.</summary>
    void SayName()
    {
        if (GUIManager.Instance.HUDController is { } hud && !hud.TalkPanel.All<NpcTalkHudEx>().Exists(said => said.npc_obj == this)
                && m_data.DisplayName is { Length: > 0 } name)
            Tell(name, "default");
    }

    public override void Clear()
    {
        base.Clear();
        ClickHandler = null;
        ForgetModel();
        is_moving = is_mine_ing = false;
        EndAI();
    }

    /// <summary>Fades the character out and removes them. Their cell is free at once.</summary>
    public override IEnumerator DestoryGameObjectCo()
    {
        MapManager.Instance.UnRegisterObject(m_data);
        yield return TweenSpriteAlphaCoroutine(1, 0, FADE);
        Clear();
        Node.Destroy();
    }
}
