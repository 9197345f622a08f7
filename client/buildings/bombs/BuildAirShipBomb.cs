/*
 * Takes the requests for the balloon and splits the work: a Blast finds and holds the objects that
 * a bomb will hit, and the renderer on the loaded model plays the flights. A visit runs from
 * Appear, through AirshipBombView and its calls of GotoBomb, to FlyAway. The model can arrive
 * after the first requests, so Appear and FadeOut store theirs until OnModelChanged passes them
 * on. Appear, GotoBomb and FlyAway turn can_edit off before their animations start.
 */
using System.Collections;

namespace Town;

/// <summary>The balloon that comes by and drops bombs. This class decides what they hit,
/// BuildAirShipBombRenderer how it looks.</summary>
[ForBuildings(BuildType.AirshipBomb)]
public class BuildAirShipBomb : BuildGameObject
{
    public readonly Blast bombResult = new();
    BuildAirShipBombRenderer? logic_renderer_;

    // What was asked for before the model was loaded.
    bool fadeout_after_load;
    Vector2i? pos_after_load;

    /// <summary>Whether it takes taps and may be moved.</summary>
    public bool can_edit { get; set; }

    /// <summary>Whether it has come during a story and waits for the end of it before it appears.</summary>
    public bool isWaiting;

    /// <summary>
    /// Set once by FlyAway; from then on GotoBomb and further calls of FlyAway do nothing, so two
    /// departures can't run at once.
    /// </summary>
    bool _isLeaving;

    /// <inheritdoc cref="GameSettings.AirshipBombIdList"/>
    public static string[] Drops => Settings.AirshipBombIdList;

    public BuildAirShipBombRenderer? logic_renderer => logic_renderer_.OrNull();

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        can_edit = true;
        fadeout_after_load = false;
        pos_after_load = null;
    }

    public override void OnModelChanged()
    {
        logic_renderer_ = current_child_obj.OrNull()?.GetOrAdd<BuildAirShipBombRenderer>();
        logic_renderer_?.Init(this, fadeout_after_load, pos_after_load);
        // Cleared after being handed over, so that a later change of model doesn't play the
        // arrival or the fade again.
        fadeout_after_load = false;
        pos_after_load = null;
        logic_renderer_?.SetRenderSortingOrder(render_order);
    }

    protected override bool HasPlainModel => false;

    public override void SetRenderSortingOrder(int order)
    {
        base.SetRenderSortingOrder(order);
        logic_renderer?.SetRenderSortingOrder(order);
    }

    protected override void Update()
    {
        base.Update();
        logic_renderer?.SetSimpleShow(m_data.IsSimpleShow());
    }

    public override void Clear()
    {
        logic_renderer?.Clear();
        base.Clear();
        bombResult.Clear();
    }

    public override IEnumerator DestoryGameObjectCo()
    {
        while (logic_renderer is { IsGoingOff: true }) yield return null;
        yield return base.DestoryGameObjectCo();
    }

    public override void OnClick()
    {
        // A tap opens the offer before the first bomb; after a small bomb, the renderer's routine
        // opens it again itself.
        if (can_edit && PlayerDataManager.Instance.CurrentAirshipBombTimes == 0) AirshipBombView.Show(is_fly_away: false);
    }

    public override void OnHold()
    {
        if (can_edit) base.OnHold();
    }

    public override void OnEditEnd(bool cancel)
    {
        base.OnEditEnd(cancel);
        logic_renderer?.OnEditEnd(cancel);
    }

    // ---- what it does

    /// <param name="is_last">Whether the balloon itself goes off.</param>
    public void GotoBomb(Vector2i target_pos, bool is_last, bool is_ad)
    {
        if (_isLeaving) return; // an advert may have taken too long
        can_edit = false;
        // AirshipBombView raises the count after this call, so it is still the index of this bomb:
        // with one used, drop is 1, the second entry of Drops, and the renderer gets number 2.
        int drop = PlayerDataManager.Instance.CurrentAirshipBombTimes;
        if (moduleTpl.GetBombTpl(Drops.ElementAtOrDefault(drop)) is { } bomb) bombResult.Find(target_pos, bomb.power);
        if (bombResult.IsEmpty) BombBase.SayNothingToBomb(FlyAway);
        else
        {
            // Held until RemoveBombAreaRenderer clears it after the countdown, so that other work
            // stays off these objects while the bomb falls.
            bombResult.Hold();
            logic_renderer?.GotoBomb(target_pos, is_last, drop + 1, is_ad);
        }
    }

    public void Appear(Vector2i logic_pos)
    {
        can_edit = false;
        if (logic_renderer is { } renderer) Run(renderer.Appear(logic_pos));
        else pos_after_load = logic_pos;
    }

    public void FadeIn()
    {
        fadeout_after_load = false;
        logic_renderer?.FadeIn();
    }

    public void FadeOut()
    {
        fadeout_after_load = logic_renderer is null;
        logic_renderer?.FadeOut();
    }

    [ForScripts] public void HideInStory() => logic_renderer?.HideInStory();

    public void FlyAway()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        can_edit = false;
        // Without a model there is no flight to show, so the object goes at once; otherwise the
        // renderer destroys it when the flight ends.
        if (logic_renderer is { } renderer) Run(renderer.FlyAway());
        else MapManager.Instance.DestroyGameObject(GetID(), now: true);
    }

    void Run(IEnumerator steps) => this.SafeStartCoroutine(steps);

    public void SetBombAreaRenderer() => bombResult.Mark();

    public void RemoveBombAreaRenderer() => bombResult.Clear();
}
