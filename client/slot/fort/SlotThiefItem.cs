/*
 * Plays one digging place in a raid. SetData puts it into its resting state, and PlayDigAnimation
 * then runs the dig, asks the module for the money and returns the outcome. While _is_dig is true,
 * PlayDigSound repeats its sound beside the animation. Both entry points call Stop, so each starts
 * without leftovers of an earlier dig. SetData has to come first, as the index it stores decides
 * which field is dug.
 */
using System.Collections;

namespace Town;

/// <summary>A place in somebody's garden where the player can dig for money.</summary>
public sealed class SlotThiefItem : Component
{
    public Node spot, spot_done;
    public ParticleParentHelper dig_animation, reward_animation;

    /// <summary>How long one dig takes, apart from the answer.</summary>
    public int dig_pic_delayMS = 1000;

    /// <summary>The shovel, and the two poses between which it swings.</summary>
    public Picture shovel;
    public Node shovel_startpoint, shovel_endpoint;

    int _index;
    /// <summary>
    /// PlayDigSound reads this only between two sounds, so clearing it lets the current sound
    /// finish instead of cutting it off.
    /// </summary>
    bool _is_dig;
    Sequence? seq_shovel;

    protected override void OnCreated()
    {
        shovel.Color = shovel.Color with { A = 0 };
        shovel.Hits = false; // it may lie over the next place to dig
    }

    public void SetData(int index)
    {
        _index = index;
        bool isDug = moduleSlot.IsFieldDigged(index);
        spot.SetActive(!isDug);
        spot_done.SetActive(isDug);
        spot_done.LocalScale = Vector3.One;
        dig_animation.Init();
        reward_animation.Init();
        Stop();
    }

    /// <summary>
    /// Ends the sound routine, the endless swing and any fade of the shovel. The swing never ends
    /// by itself, so it would go on moving the shovel after a reset.
    /// </summary>
    void Stop()
    {
        _is_dig = false;
        StopAllRoutines();
        seq_shovel?.Kill();
        Tweens.Kill(shovel);
        shovel.Color = shovel.Color with { A = 0 };
    }

    void Swing()
    {
        var node = shovel.Node;
        node.Rect.AnchoredPosition = shovel_startpoint.Rect.AnchoredPosition;
        node.LocalRotation = shovel_startpoint.LocalRotation;
        shovel.Fade(1, 0.1f);
        seq_shovel = Tweens.Sequence(node);
        seq_shovel.Insert(0, node.AnchorMove(shovel_endpoint.Rect.AnchoredPosition, 0.09f).SetEase(Ease.OutQuart));
        seq_shovel.Insert(0, node.LocalRotate(shovel_endpoint.LocalAngles, 0.09f).SetEase(Ease.OutQuint));
        // With -1 the swing repeats until seq_shovel is killed, either by Stop or once the shovel
        // has faded out.
        seq_shovel.SetLoops(-1, LoopKind.BackAndForth);
    }

    /// <returns>What all holes have brought so far; -1 when it failed or the visit is over.</returns>
    public async Task<int> PlayDigAnimation()
    {
        var slot = moduleSlot;
        Stop();
        _is_dig = true;
        StartRoutine(PlayDigSound());
        // An earlier dig leaves this limit at 0, so it has to be raised again before the restart.
        dig_animation.SetMaxParticles(1000);
        dig_animation.Restart();
        Swing();
        // The dug hole starts at no size, appears at half size after the first wait and is full
        // after the second.
        spot_done.LocalScale = default;
        if (!await Wait(0.1f)) return -1;
        spot_done.LocalScale = new(0.5f);
        spot.SetActive(false);
        spot_done.SetActive(true);
        if (!await Wait(0.3f)) return -1;
        spot_done.LocalScale = Vector3.One;
        // The visit number is taken before the request and compared after it, so an answer that
        // arrives in another visit is dropped with -1.
        int visit = ModuleSlot.Visit,
            result = await (slot.IsPlayingGuide() ? slot.StealSlotMachineNPC(_index) : slot.StealSlotMachinePlayerMoney(_index));
        if (visit != ModuleSlot.Visit || !await Wait(0.4f)) return -1;
        dig_animation.SetMaxParticles(0);
        _is_dig = false;
        if (result < 0)
        {
            GUIManager.Instance.HideAllSlotView();
            return -1;
        }
        shovel.Fade(0, 0.1f).OnComplete(() => seq_shovel?.Kill());
        if (!await Wait(0.2f)) return -1;
        if (slot.GetCashInSpot(_index) is > 0 and var cash)
        {
            SoundManager.Instance.PlayEffect("slot_cash_flow");
            reward_animation.SetMaxParticles(cash);
            reward_animation.Restart();
        }
        return result;

        // The shares 0.1, 0.3, 0.4 and 0.2 add up to 1, so a delay of 1000 gives 1000 ms of
        // waiting plus the time of the answer. False means that the pause was broken off or this
        // place no longer exists.
        async Task<bool> Wait(float share) => await ModuleSlot.Pause((int)(dig_pic_delayMS * share)) && this.Exists();
    }

    IEnumerator PlayDigSound()
    {
        while (_is_dig)
        {
            bool hasEnded = false;
            SoundManager.Instance.PlayEffect("slot_dig", 100, () => hasEnded = true);
            yield return Town.Engine.Wait.Until(() => hasEnded);
        }
    }
}
