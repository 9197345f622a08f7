namespace Town;

/// <summary>Plays a building's answer to a series of taps: sounds, music, effects,
/// movements, a story. It removes itself when all of that is over.</summary>
public sealed partial class InteractiveManager : Component
{
    const float CLICK_INTERVAL = 0.2f;

    // One series for all buildings.
    static double _lastClickTime;
    static readonly List<TriggerItem> _clickItems = [];

    TplInteractive _tpl = new();
    string _sceneEffName = "";

    /// <summary>The effect that this building laid over the whole map; empty when there is none.</summary>
    public string sceneEffName => _sceneEffName;

    /// <summary>Plays a building's answer to a tap. Returns false if there is none.
    /// A double tap plays the answer to one tap first, then that to two.</summary>
    public static bool OnSceneObjectClick(BaseGameObject obj)
    {
        if (obj.m_data is not { type: OBJECT_TYPE.BUILD, IsFinished: true }) return false;
        if (Clock.Time - _lastClickTime > CLICK_INTERVAL) _clickItems.Clear();
        _lastClickTime = Clock.Time;
        string building = $"{obj.GetConfigID()}";
        if (_clickItems is [.., var last] && last.id == building) _clickItems[^1] = last with { times = last.times + 1 };
        else _clickItems.Add(new(building));

        if (moduleTpl.GetInteractionTpl(_clickItems, moduleMap.curMapId) is not { } row
                || (row.sfxType | row.bgmType | row.effectType | row.animType | row.storyType) == 0)
            return false;
        obj.Node.GetOrAdd<InteractiveManager>()._Trigger(row);
        return true;
    }

    void _Trigger(TplInteractive row)
    {
        _tpl = row;
        if (row.animType == SWITCH && !(Model is { } model && (model.IsState("idle") || model.IsState("work")))) return;
        if (row.effectType == SWITCH && MapManager.Instance.IsSwitchingEff) return;
        _syncIndex = ChooseTogether();
        if (row.animType != OFF) Animate(); // before the music: other music ends the dance at once
        if (row.sfxType != OFF) PlaySfx();
        if (row.bgmType != OFF) PlayMusic();
        if (row.effectType != OFF) ShowEffect();
        if (StoryOf(row) is { Length: > 0 } story) StoryDataManager.Instance.TriggerStoryById(story);
    }

    string? StoryOf(TplInteractive row) => row.storyType switch
    {
        OFF => null,
        FIXED => row.storyParam,
        TOGETHER => row.randomStoryParam.ElementAtOrDefault(_syncIndex),
        _ => row.randomStoryParam.Length == 0 ? null : Luck.Dice().GetItems(row.randomStoryParam, 1)[0]
    };

    // ---- its life

    protected override void OnEnabled() => EventManager.Instance.RegisterEvent(EventConfig.EVENT_BGM_CHANGE, OnMusicChanged);

    protected override void OnDisabled() => EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_BGM_CHANGE, OnMusicChanged);

    /// <summary>Stops a building that dances to its music when other music begins.</summary>
    void OnMusicChanged(object?[] all_params)
    {
        if (all_params is not [{ } sound, ..] || $"{sound}" is not { Length: > 0 } music || _tpl.bgmType == OFF
                || _tpl.animType == OFF || IsMine(music))
            return;
        _bgm.Stop();
        ResetAnim();
        _forceReset = true;
        this.Destroy();
    }

    bool IsMine(string music) =>
        _tpl.bgmType == FIXED ? music == _tpl.bgmParam?.name : _tpl.randomBGMParam.Any(param => param.name == music);

    protected override void OnDestroyed()
    {
        if (!_forceReset && _tpl.bgmType != OFF)
        {
            _bgm.Stop();
            if (SoundManager.Instance.GetCurrentBGM() != SoundManager.MapBgm) SoundManager.Instance.ResetBGM();
        }
        if (_sceneEffName != "") MapManager.Instance.DisableMapParticle(null);
    }
}
