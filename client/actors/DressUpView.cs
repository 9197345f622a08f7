namespace Town;

/// <summary>The wardrobe: a small theatre. Two curtains open on whoever wears the chosen costume.</summary>
public sealed class DressUpView : LayoutBase
{
    const string FIRST_ROLE = "1001", SECOND_ROLE = "1002";
    const float CURTAIN = 0.4f, MODEL_SCALE = 190;

    public Node mask, btn_close;
    public Picture image_whole;
    public Node root_npcmodle, curtain_left, curtain_right;
    public Text lbl_name, lbl_desc, lbl_collect_time, lbl_lock;
    public ToggleTag toggle_female, toggle_male;
    public Node[] items;
    public Node btn_save, lbl_status, obj_lock;
    public Toggle toggle_always;

    string _curRoleId = "", last_id = "";
    List<TplAccountCostume> _list = [];
    TplAccountCostume? cur_select;
    (string Name, Node Model)? _actor;
    Vector3 _actorScale;

    static ModuleDressUp Module => ZOZire.moduleDressUp;

    /// <param name="costumeId">Empty: the first that is new, else what is worn.</param>
    public static void Show(string costumeId) => Open<DressUpView>(view => view.SetData(costumeId));

    public override void OnShow()
    {
        base.OnShow();
        (curtain_left.Rect.Pivot, curtain_right.Rect.Pivot) = (new(0, 0.5f), new(1, 0.5f)); // they open to the sides
        mask.OnTap(Hide);
        btn_close.OnTap(Hide);
        toggle_female.obj.OnTap(() => ShowRole(FIRST_ROLE, ""));
        toggle_male.obj.OnTap(() => ShowRole(SECOND_ROLE, ""));
        btn_save.OnTap(() =>
        {
            if (cur_select is { } row) Module.ChangeCostume(row.id, row.roleId).Forget();
        });
        Listen(Module, ModuleDressUp.EVENT_COSTUME_UPDATE, Refresh);
    }

    public override void OnHide()
    {
        base.OnHide();
        SendActorHome();
        (_curRoleId, last_id, cur_select) = ("", "", null);
    }

    public void SetData(string costumeId)
    {
        var row = ZOZire.moduleTpl.GetAccountCostumeTpl(costumeId) ?? ZOZire.moduleTpl.accountCostume.FirstOrDefault(static row => Module.GetCostumeNewSign(row.id) != 0);
        ShowRole(row?.roleId ?? FIRST_ROLE, row?.id ?? "");
    }

    void Refresh(string name, object?[] param)
    {
        if (_curRoleId != "") Fill(_curRoleId, cur_select?.id ?? "");
    }

    void ShowRole(string role, string costumeId)
    {
        if (role != _curRoleId) Fill(role, costumeId);
    }

    void Fill(string role, string costumeId)
    {
        _curRoleId = role;
        toggle_female.Show(role == FIRST_ROLE);
        toggle_male.Show(role != FIRST_ROLE);
        _list = Module.GetCostumeListByRoleId(role);
        var chosen = _list.Find(row => row.id == costumeId) ?? _list.Find(static row => Module.GetCostumeData(row.id) is { isShow: 1 }) ?? _list.FirstOrDefault();
        for (int i = 0; i < items.Length; i++)
        {
            items[i].SetActive(i < _list.Count);
            if (i < _list.Count && _list[i] is var row) items[i].Get<DressUpItem>()!.SetData(row, row == chosen, () => Choose(row));
        }
        var always = EventListener.Get(toggle_always.Node);
        always.AddToggleListener(null);
        toggle_always.On = Module.GetRoleCostumeShowAll(role) == 1;
        always.AddToggleListener(on => Module.CostumeShowAll(role, on, "").Forget());
        Choose(chosen);
    }

    void Choose(TplAccountCostume? row)
    {
        cur_select = row;
        for (int i = 0; i < _list.Count && i < items.Length; i++)
            if (items[i].Get<DressUpItem>() is { } item)
            {
                item.IsCenter = _list[i] == row;
                if (item.IsCenter) item.Look();
            }
        var owned = row is null ? null : Module.GetCostumeData(row.id);
        (lbl_name.Value, lbl_desc.Value) = (UtilsFunc.I18n(row?.nameId ?? ""), UtilsFunc.I18n(row?.desc ?? ""));
        image_whole.SetTexture(row?.icon);
        lbl_collect_time.Value = owned is { unlockTime: > 0 and var time } ? UtilsFunc.GetDateStringForCurLang(time, "d") : "";
        toggle_always.Node.SetActive(owned is not null);
        btn_save.SetActive(owned is { isShow: 0 });
        lbl_status.SetActive(owned is { isShow: not 0 });
        obj_lock.SetActive(row is not null && owned is null);
        lbl_lock.Value = UtilsFunc.I18n(row?.sourceLangId ?? "");
        if (row is not null && row.id != last_id) Present(row);
    }

    /// <summary>Somebody new stands behind the curtains.</summary>
    void Present(TplAccountCostume row)
    {
        last_id = row.id;
        SendActorHome();
        foreach (var curtain in (ReadOnlySpan<Node>)[curtain_left, curtain_right])
        {
            Tweens.Kill(curtain);
            curtain.LocalScale = Vector3.One;
            curtain.ScaleX(0, CURTAIN).SetEase(Ease.InSine);
        }
        ObjectPoolManager.Instance.GetObject(row.resName, row.resName, model =>
        {
            if (model is null) return;
            if (!this.Exists() || last_id != row.id || _actor is not null)
            {
                ObjectPoolManager.Instance.ReturnObject(row.resName, row.resName, model);
                return;
            }
            (_actor, _actorScale) = ((row.resName, model), model.LocalScale);
            Layers.SetDeep(model, Layers.UI);
            model.SetParent(root_npcmodle, keepPlace: false);
            float middle = model.GetBelow<ObjHudNode>(inactiveToo: true)?.Node.LocalPosition.X ?? 0;
            (model.LocalPosition, model.LocalScale) = (new(-middle * MODEL_SCALE, 0, 0), new(MODEL_SCALE, MODEL_SCALE, 1));
            OnMatchSortingOrderFinish();
        });
    }

    /// <summary>Between the stage and its curtains.</summary>
    public override void OnMatchSortingOrderFinish()
    {
        if (_actor is not { } actor) return;
        int order = Node.Get<Canvas>()!.Order;
        foreach (var sprite in actor.Model.All<SpriteRenderer>()) (sprite.Order, sprite.Color) = (order + 1, Color.White);
    }

    /// <summary>As large as he came: on the map others will see him.</summary>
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
