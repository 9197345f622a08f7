namespace Town;

/// <summary>The wardrobe, a small theatre: two curtains open on a character in the chosen costume.</summary>
public sealed class DressUpView : LayoutBase
{
    const string FIRST_ROLE = "1001", SECOND_ROLE = "1002";
    const float CURTAIN = 0.4f, MODEL_SCALE = 150;
    const float RAIL_SPEED = 3000;

    public Node mask, btn_close, btn_help;
    public Picture image_whole, image_half;
    public Node root_npcmodle, curtain_left, curtain_right;
    public Text lbl_name, lbl_select_name, lbl_desc, lbl_collect_time, lbl_lock, lbl_act_name, lbl_act_time;
    public ToggleTag toggle_female, toggle_male;
    public GridView scroll;
    public Node btn_save, lbl_status, obj_lock, obj_act;
    public Toggle toggle_always;

    string _curRoleId = "", last_id = "";
    List<TplAccountCostume> _list = [];
    TplAccountCostume? cur_select;

    /// <summary>Whether the curtains are opening.</summary>
    bool _isAnim;
    (string Name, Node Model)? _actor;
    Vector3 _actorScale;

    /// <param name="costumeId">Empty for the first new one or, if there is none, for what is worn.</param>
    public static void Show(string costumeId) => Open<DressUpView>(view => view.SetData(costumeId));

    public override void OnShow()
    {
        (curtain_left.Rect.Pivot, curtain_right.Rect.Pivot) = (new(0, 0.5f), new(1, 0.5f)); // they open to the sides
        btn_help.OnTap(static () => HelpItemView.Show("ui.dressup.help"));
        toggle_female.obj.OnTap(() => ShowRole(FIRST_ROLE, ""));
        toggle_male.obj.OnTap(() => ShowRole(SECOND_ROLE, ""));
        btn_save.OnTap(() =>
        {
            if (cur_select is not { } row) return;
            moduleDressUp.ChangeCostume(row.id, row.roleId).Forget();
            Tweens.Kill(root_npcmodle, complete: true);
            root_npcmodle.PunchScale(new(-0.06f, 0.12f, 0), 0.5f, vibrato: 4); // it fits!
        });
        scroll.onDragCenter = static (cell, isCenter) => cell?.Get<DressUpItem>()?.IsCenter = isCenter;
        scroll.onEndDragCenter = index => Choose(_list.ElementAtOrDefault(index));
        Listen(moduleDressUp, ModuleDressUp.EVENT_COSTUME_UPDATE, Refresh);
    }

    public override void OnHide()
    {
        SendActorHome();
        _curRoleId = last_id = "";
        cur_select = null;
        _isAnim = false;
    }

    public void SetData(string costumeId)
    {
        var row = moduleTpl.GetAccountCostumeTpl(costumeId)
            ?? moduleTpl.accountCostume.FirstOrDefault(static row => moduleDressUp.GetCostumeNewSign(row.id) != 0);
        ShowRole(row?.roleId ?? FIRST_ROLE, row?.id ?? "");
    }

    /// <summary>Called when a costume has been put on, or has just been won.</summary>
    void Refresh(string name, object?[] param)
    {
        if (_curRoleId != "" && param is [var costume, ..]) Fill(_curRoleId, $"{costume}");
    }

    void ShowRole(string role, string costumeId)
    {
        if (role != _curRoleId && !_isAnim) Fill(role, costumeId);
    }

    /// <param name="costumeId">Empty for what is worn.</param>
    void Fill(string role, string costumeId)
    {
        _curRoleId = role;
        toggle_female.Show(role == FIRST_ROLE);
        toggle_male.Show(role != FIRST_ROLE);
        _list = moduleDressUp.GetCostumeListByRoleId(role);
        scroll.Show<DressUpItem>(_list.Count, (item, index) =>
            item.SetData(_list[index],
                () => scroll.MoveToItemPos(index, tween: true, () => Choose(_list.ElementAtOrDefault(index)), RAIL_SPEED)));
        int chosen = Math.Max(0, _list.FindIndex(row => moduleDressUp.GetCostumeData(row.id) is { } owned
            && (costumeId == "" ? owned.isShow != 0 : row.id == costumeId)));
        scroll.MoveToItemPos(chosen, tween: false);
        ShowAlways(role, costumeId);
        Choose(_list.ElementAtOrDefault(chosen));
    }

    /// <summary>Shows whether the role wears its costume on event maps, too. If the server refuses a change, the tick goes back.</summary>
    void ShowAlways(string role, string costumeId)
    {
        var always = EventListener.Get(toggle_always.Node);
        always.AddToggleListener(null);
        toggle_always.On = moduleDressUp.GetRoleCostumeShowAll(role) == 1;
        always.AddToggleListener(on => Wear(on).Forget());

        async Task Wear(bool on)
        {
            await moduleDressUp.CostumeShowAll(role, on, costumeId);
            if (isShow && role == _curRoleId) ShowAlways(role, costumeId);
        }
    }

    /// <summary>Shows the costume that has come to rest in the middle.</summary>
    void Choose(TplAccountCostume? row)
    {
        cur_select = row;
        if (row is not null && moduleDressUp.GetCostumeNewSign(row.id) == 1)
        {
            moduleDressUp.SetCostumeNewSign(row.id, isNew: 0); // the player has looked at it
            scroll.Refresh(true);
        }
        var owned = row is null ? null : moduleDressUp.GetCostumeData(row.id);
        bool isOfEvent = row is not null && row.activityId.ToInt() != 0;
        lbl_name.Value = lbl_select_name.Value = UtilsFunc.I18n(row?.nameId ?? "");
        lbl_desc.Value = UtilsFunc.I18n(row?.desc ?? "");
        image_whole.SetTexture(row?.icon);
        image_half.SetTexture(row?.iconRound);
        Shift(image_whole, row?.iconPos);
        lbl_collect_time.Value = owned is { unlockTime: > 0 and var time } ? UtilsFunc.GetDateStringForCurLang(time, "d") : "";
        toggle_always.Node.SetActive(owned is not null);
        btn_save.SetActive(owned is { isShow: 0 });
        lbl_status.SetActive(owned is { isShow: not 0 });
        obj_lock.SetActive(row is not null && owned is null && !isOfEvent);
        obj_act.SetActive(owned is null && isOfEvent);
        lbl_lock.Value = UtilsFunc.I18n(row?.sourceLangId ?? "");
        UpdatePerSecond();
        if (row is not null && row.id != last_id) Present(row);
    }

    /// <summary>Shows the event in which the costume can be won, and how long it still runs.</summary>
    public override void UpdatePerSecond()
    {
        if (cur_select is null || !obj_act.ActiveSelf) return;
        var running = moduleActivity.GetOperationScheduleDataByActId(cur_select.activityId);
        lbl_act_name.Value = running is null ? "" : UtilsFunc.I18n("ui.dressup.activity", UtilsFunc.I18n(running.actTpl?.nameId ?? ""));
        lbl_act_time.Value = running is null ? "" : UtilsFunc.FormatCooldownTime(TimeManager.Instance.GetRemainTime(running.endTime));
    }

    /// <summary>Puts the picture of a costume where its row says, as each is cropped differently.</summary>
    internal static void Shift(Picture picture, string[]? shift) =>
        picture.Node.Rect.AnchoredPosition = shift is [var x, var y] ? new(x.ToInt(), y.ToInt()) : default;

    /// <summary>Opens the curtains on a character in another costume.</summary>
    void Present(TplAccountCostume row)
    {
        last_id = row.id;
        _isAnim = true;
        SendActorHome();
        foreach (var curtain in (ReadOnlySpan<Node>)[curtain_left, curtain_right])
        {
            Tweens.Kill(curtain);
            curtain.LocalScale = Vector3.One;
            curtain.ScaleX(0, CURTAIN).SetEase(Ease.InSine).OnComplete(() => _isAnim = false);
        }
        string near = row.resName + "-near"; // the pixels of the map's model would show at this size
        ObjectPoolManager.Instance.GetObject(near, near, model =>
        {
            if (model is null) return;
            if (!this.Exists() || last_id != row.id || _actor is not null)
            {
                ObjectPoolManager.Instance.ReturnObject(near, near, model);
                return;
            }
            _actor = (near, model);
            _actorScale = model.LocalScale;
            Layers.SetDeep(model, Layers.UI);
            model.SetParent(root_npcmodle, keepPlace: false);
            float middle = model.GetBelow<ObjHudNode>(inactiveToo: true)?.Node.LocalPosition.X ?? 0;
            model.LocalPosition = new(-middle * MODEL_SCALE, 0, 0);
            model.LocalScale = new(MODEL_SCALE, MODEL_SCALE, 1);
            OnMatchSortingOrderFinish();
        });
    }

    /// <summary>Draws the character between the stage and the curtains.</summary>
    public override void OnMatchSortingOrderFinish()
    {
        if (_actor is not { } actor) return;
        int order = Node.Get<Canvas>()!.Order;
        foreach (var sprite in actor.Model.All<SpriteRenderer>())
        {
            sprite.Order = order + 1;
            sprite.Color = Color.White;
        }
    }

    /// <summary>Gives the model back to its pool at its original size, as others will use it.</summary>
    void SendActorHome()
    {
        if (_actor is not { } actor) return;
        _actor = null;
        if (!actor.Model.Exists()) return;
        actor.Model.LocalScale = _actorScale;
        Layers.SetDeep(actor.Model, Layers.MapUnit);
        ObjectPoolManager.Instance.ReturnObject(actor.Name, actor.Name, actor.Model);
    }
}
