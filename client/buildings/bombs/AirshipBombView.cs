namespace Town;

/// <summary>Offers the bombs (fireworks) of the balloon that visits a map:
/// the first one is free, more cost gems, or the balloon flies on.</summary>
public sealed class AirshipBombView : LayoutBase
{
    static readonly Color Spent = new(1, 1, 1, 0.35f);

    public Node mask, btn_free_bomb, btn_ad_bomb, btn_pay_bomb, btn_bye, btn_flyaway, pay_bomb_status_bg;
    public Text free_bomb_text, pay_bomb_text, flyaway_text, lbl_cost;

    /// <summary>One for each bomb of a visit.</summary>
    public Image[] spr_pay_status;

    bool is_free, fly_away;
    int current_cost;

    static BuildAirShipBomb? Airship => MapManager.Instance.GetAirShipBomb();

    static int Used
    {
        get => PlayerDataManager.Instance.CurrentAirshipBombTimes;
        set => PlayerDataManager.Instance.CurrentAirshipBombTimes = value;
    }

    static bool IsLast => Used >= BuildAirShipBomb.Drops.Length - 1;

    /// <param name="is_fly_away">Whether the balloonist only says goodbye and offers nothing more.</param>
    public static void Show(bool is_fly_away) => Open<AirshipBombView>(view => view.SetData(is_fly_away));

    public override void OnShow()
    {
        GUIManager.Instance.HideLayout(LayoutType.ChapterView);
        mask.OnTap(() =>
        {
            if (fly_away) FlyAway();
            else if (is_free) Hide();
        });
        btn_bye.LeadsBack(() => SetData(true));
        btn_flyaway.OnTap(FlyAway);
        btn_free_bomb.OnTap(() => Drop(isAd: false));
        btn_ad_bomb.OnTap(() => moduleAd.WatchStaticAd(() => Drop(isAd: true)));
        btn_pay_bomb.OnTap(() => CostGemConfirmView.Show(current_cost, () => Drop(isAd: false)));
    }

    /// <summary>Lets the balloon fly on when a story has closed its offer, as it wouldn't make another one.
    /// While a bomb falls it stays: there will be an offer after that.</summary>
    public override void OnHide()
    {
        if (BuildAirShipBombRenderer.IsAnotherStory && !MapManager.Instance.isBombing) Airship?.FlyAway();
    }

    public void SetData(bool is_fly_away)
    {
        if (BuildAirShipBombRenderer.IsAnotherStory) // the balloonist's own story may go on: it has just led here
        {
            FlyAway();
            return;
        }
        fly_away = is_fly_away;
        bool offers = !fly_away, hasAds = moduleUser.IsAdOpen();
        is_free = offers && Used == 0;
        bool costs = offers && !is_free;
        btn_free_bomb.SetActive(is_free && !hasAds);
        btn_ad_bomb.SetActive(is_free && hasAds);
        btn_pay_bomb.SetActive(costs);
        btn_bye.SetActive(costs);
        btn_flyaway.SetActive(fly_away);
        pay_bomb_status_bg.SetActive(costs);
        free_bomb_text.Node.SetActive(is_free);
        pay_bomb_text.Node.SetActive(costs);
        flyaway_text.Node.SetActive(fly_away);
        current_cost = moduleTpl.GetBombTpl(BuildAirShipBomb.Drops.ElementAtOrDefault(Used))?.costNum ?? 0;
        lbl_cost.Value = $"{current_cost}";
        pay_bomb_text.Value = UtilsFunc.I18n(IsLast ? "ui.lastblast" : "ui.anotherblast");
        for (int i = 0; i < spr_pay_status.Length; i++) spr_pay_status[i].Color = i + 1 < Used ? Spent : Color.White;
    }

    /// <summary>Drops a bomb on what lies nearest to the main character; the last one goes off where the balloon is.</summary>
    void Drop(bool isAd)
    {
        if (Airship is { } airship)
        {
            bool isLast = !is_free && IsLast;
            airship.GotoBomb(isLast ? airship.GetLogicPosition() : MapManager.Instance.GetAirshipBombPosition(), isLast, isAd);
            Used++;
        }
        Hide();
    }

    void FlyAway()
    {
        Airship?.FlyAway();
        Hide();
    }
}
