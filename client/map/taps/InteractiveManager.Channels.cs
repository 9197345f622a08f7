/*
 * Carries out a building's answer, as its template _tpl describes it, on four channels that run
 * side by side: sound, music, effect and movement. For each, a method takes the fixed entry or
 * draws one, and Start runs it as the channel's only routine. When a routine ends by itself and
 * nothing else plays or lies over the map, the component destroys itself. An effect over the map
 * is left to MapManager, which calls LoseMapEffect when it takes the effect away.
 */
using System.Collections;

namespace Town;

// The channels of an answer. Each plays one thing, fixed or drawn by lot, a number of times; 0 means until it is stopped.
public partial class InteractiveManager
{
    const int OFF = 0, FIXED = 1, TOGETHER = 2, SWITCH = 4; // any other number: drawn by lot for this channel alone
    readonly Channel _sfx = new(), _bgm = new(), _effect = new(), _anim = new();

    /// <summary>The index that all channels of the kind <see cref="TOGETHER"/> play; -1 if there are none.</summary>
    int _syncIndex = -1;
    bool _isAnimStarted, _forceReset;

    sealed class Channel
    {
        public Routine? Running;

        /// <summary>The index of what was drawn last; -1 when it has ended.</summary>
        public int Last = -1;

        public bool IsPlaying => Running is { IsOver: false };

        public void Stop()
        {
            // Last is left as it is: Draw has already set it for the entry that Start is about to
            // play.
            Running?.Stop();
            Running = null;
        }
    }

    void Start(Channel channel, IEnumerator steps)
    {
        channel.Stop();
        channel.Running = this.SafeStartCoroutine(Play());

        IEnumerator Play()
        {
            yield return steps;
            // Cleared before the test below, since this routine is itself still running and would
            // count as playing. Steps that were cut off by Stop don't come this far.
            channel.Running = null;
            channel.Last = -1;
            if (_sceneEffName == "" && !_sfx.IsPlaying && !_bgm.IsPlaying && !_effect.IsPlaying && !_anim.IsPlaying) this.Destroy();
        }
    }

    int ChooseTogether()
    {
        int[] lengths =
        [
            Length(_tpl.sfxType, _tpl.randomSFXParam), Length(_tpl.bgmType, _tpl.randomBGMParam),
            Length(_tpl.effectType, _tpl.randomEffectParam), Length(_tpl.animType, _tpl.randomAnimParam),
            Length(_tpl.storyType, _tpl.randomStoryParam)
        ];
        // The first list with entries sets the range: lengths 0, 3, 5, 0, 0 give an index from 0
        // to 2, which Draw fits to each list by the remainder. Find gives 0 if there is none,
        // hence the -1.
        return Array.Find(lengths, static length => length > 0) is > 0 and var count ? Luck.Dice().Next(count) : -1;

        static int Length(int type, Array entries) => type == TOGETHER ? entries.Length : 0;
    }

    /// <summary>Draws one of the entries by lot, but never the same twice in a row.</summary>
    T? Draw<T>(Channel channel, int type, T[] entries) where T : class
    {
        if (entries.Length == 0) return null;
        int index = type == TOGETHER ? _syncIndex % entries.Length : Luck.Dice().Next(entries.Length);
        // Moves on to the next entry: with three of them, a second 2 becomes (2 + 1) % 3 = 0. A
        // single entry does repeat, and after a natural end Last is -1, so the same one may come
        // again.
        if (index == channel.Last) index = (index + 1) % entries.Length;
        if (type == TOGETHER) _syncIndex = index;
        channel.Last = index;
        return entries[index];
    }

    // ---- sounds and music

    void PlaySfx()
    {
        bool isFixed = _tpl.sfxType == FIXED, isAlone = (_tpl.bgmType | _tpl.effectType | _tpl.animType | _tpl.storyType) == OFF;
        // Looked up before Draw overwrites Last. Start ends only the routine, so the sound itself
        // has to be stopped by its name, unless it is fixed and the whole answer.
        var before = isFixed ? _tpl.sfxParam : LastOf(_sfx, _tpl.sfxType, _tpl.randomSFXParam);
        if (before is not null && !(isFixed && isAlone)) SoundManager.Instance.StopEffect(before.name);
        var sound = isFixed ? _tpl.sfxParam : Draw(_sfx, _tpl.sfxType, _tpl.randomSFXParam);
        if (sound is not null) Start(_sfx, PlaySound(sound));
    }

    AudioParam? LastOf(Channel channel, int type, AudioParam[] entries) =>
        entries.ElementAtOrDefault(type == TOGETHER ? _syncIndex : channel.Last);

    /// <summary>Plays music. If the building is already playing and dancing, the map gets its own music back instead.</summary>
    void PlayMusic()
    {
        var sounds = SoundManager.Instance;
        if (IsMine(sounds.GetCurrentBGM()))
        {
            if (_tpl.animType == SWITCH)
            {
                _bgm.Stop();
                if (SoundManager.MapBgm is not "" and var bgm) sounds.PlayBGM(bgm);
            }
            // Fixed music that is already playing goes on, while music drawn by lot changes to
            // another entry.
            if (_tpl.animType == SWITCH || _tpl.bgmType == FIXED) return;
        }
        if ((_tpl.bgmType == FIXED ? _tpl.bgmParam : Draw(_bgm, _tpl.bgmType, _tpl.randomBGMParam)) is { } music)
            Start(_bgm, PlayToItsEnd(music));

        IEnumerator PlayToItsEnd(AudioParam music)
        {
            yield return PlaySound(music);
            // Lets Animate begin a fixed movement again. Where both are fixed this doesn't wait
            // for the movement, which has no end if its times are 0.
            if (!_anim.IsPlaying || _tpl is { bgmType: FIXED, animType: FIXED }) _isAnimStarted = false;
        }
    }

    static IEnumerator PlaySound(AudioParam sound)
    {
        for (int played = 0; sound.times == 0 || played < sound.times; played++)
        {
            // A new variable in each round, so a late callback from an earlier round can't end
            // this wait.
            bool isOver = false;
            SoundManager.Instance.PlayEffect(sound.name, sound.volume, () => isOver = true);
            yield return Wait.Until(() => isOver);
        }
    }

    // ---- effects

    void ShowEffect()
    {
        // If the movement is of the kind SWITCH too, Animate switches the effect, together with
        // the model's "work".
        if (_tpl.effectType != SWITCH)
        {
            if ((_tpl.effectType == FIXED ? _tpl.effectParam : Draw(_effect, _tpl.effectType, _tpl.randomEffectParam)) is { } effect)
                Start(_effect, PlayEffect(effect));
        }
        else if (_tpl.animType != SWITCH) SwitchMapEffect(_sceneEffName == "");
    }

    void SwitchMapEffect(bool on)
    {
        bool had = _sceneEffName != "";
        _sceneEffName = on ? moduleTpl.GetEffectTpl(_tpl.effectParam?.name)?.resName ?? "" : "";
        if (_sceneEffName != "") MapManager.Instance.EnableMapParticle(this);
        else if (had) MapManager.Instance.DisableMapParticle(null); // the effect of another building stays
    }

    IEnumerator PlayEffect(AnimParam effect)
    {
        if (moduleTpl.GetEffectTpl(effect.name) is not { } row)
        {
            Log.Error($"EffectTemplate 找不到特效 {effect.name}");
            yield break;
        }
        for (int played = 0; played < effect.times; played++)
        {
            bool hasCome = false;
            ParticleAutoRecycle? shown = null;
            ObjectPoolManager.Instance.GetObject(row.resName, row.resName, instance =>
            {
                // Set even if nothing came, or the wait below would never end.
                hasCome = true;
                if (instance is null) return;
                // The building may have gone while the effect was loading, and then the object has
                // to go back from here.
                if (Building is not { } building)
                {
                    ObjectPoolManager.Instance.ReturnObject(row.resName, row.resName, instance);
                    return;
                }
                instance.SetParent(MapManager.Instance.MapRoot, keepPlace: false);
                instance.Position = building.GetBaseWorldPos();
                foreach (var renderer in instance.All<Renderer>(inactiveToo: true)) renderer.Order = DrawingOrder.EFFECTS;
                shown = instance.GetOrAdd<ParticleAutoRecycle>();
                shown.bundle_name = row.resName;
                shown.asset_name = row.resName;
            });
            yield return Wait.Until(() => hasCome && (!shown.Exists() || shown.isFinished));
        }
    }

    // ---- movements

    BuildGameObject? Building => Get<BuildGameObject>();

    Animator? Model => Building?.current_child_obj.OrNull()?.GetBelow<Animator>(inactiveToo: true);

    void Animate()
    {
        if (Building is not { } building || Model is not { } model) return;
        if (_tpl.animType == SWITCH)
        {
            bool works = !model.GetBool("work");
            model.SetBool("work", works);
            building.EnableUpdatePerSecond(!works);
            SwitchMapEffect(works);
            return;
        }
        if (_tpl.animType == FIXED)
        {
            // With fixed music too, the movement isn't begun again until PlayToItsEnd clears the
            // flag.
            if (_tpl.bgmType == FIXED && _isAnimStarted) return;
            _isAnimStarted = true;
        }
        if ((_tpl.animType == FIXED ? _tpl.animParam : Draw(_anim, _tpl.animType, _tpl.randomAnimParam)) is { } movement)
            Start(_anim, Move(building, model, movement));
    }

    static IEnumerator Move(BuildGameObject building, Animator model, AnimParam movement)
    {
        const string CLICK = "click";
        building.EnableUpdatePerSecond(false);
        string state = movement.name;
        model.SetBool("work", state == "work");
        if (state.StartsWith(CLICK, StringComparison.Ordinal))
        {
            // For example, "click3" sets click_type to 2 and plays the state "click".
            model.SetFloat("click_type", state[CLICK.Length..].ToInt() - 1);
            state = CLICK;
        }
        model.SetBool(CLICK, state == CLICK);
        for (int played = 0; (movement.times == 0 || played < movement.times) && model.Exists(); played++)
        {
            model.Play(state);
            yield return null;
            yield return null; // it is the current state from the next step on
            // If the model isn't in the state by now, the clip length would be that of another
            // state, so the rounds end here.
            if (!model.IsState(state)) break;
            yield return Wait.Seconds(model.ClipLength);
        }
        // Reached only when the rounds end by themselves. After a Stop these steps are skipped,
        // and ResetAnim has to give the building back its own behaviour.
        building.EnableUpdatePerSecond(true);
        building.RefreshAIState();
    }

    /// <summary>Notes that its effect no longer lies over the map, so that the next tap lays it there again.</summary>
    public void LoseMapEffect()
    {
        _sceneEffName = "";
        // This also clears "work", so that the next Animate of the kind SWITCH finds it off and
        // switches model and effect on.
        ResetAnim();
    }

    /// <summary>Lets the building do again what it does by itself.</summary>
    public void ResetAnim()
    {
        _anim.Stop();
        Model?.SetBool("work", false);
        if (Building is not { } building) return;
        building.EnableUpdatePerSecond(true);
        if (Model is not null) building.RefreshAIState();
    }
}
