namespace Town;

/// <summary>A symbol on a reel: sharp, and blurred for when it passes quickly.</summary>
public sealed class SlotIconItem : Component
{
    const string BLUR = "_blur";

    public Picture normal, blur;

    public bool isInited { get; private set; }

    public void InitSymbol(string symbol)
    {
        if (moduleSlot.GetSymbolIcon(symbol) is not [var bundle, var name]) return;
        int loaded = 0;
        normal.SetTexture(bundle, name, Count);
        blur.SetTexture(bundle, name + BLUR, Count);

        void Count() => isInited = ++loaded == 2;
    }

    public void UpdateSymbol(bool isBlur)
    {
        normal.Node.SetActive(!isBlur);
        blur.Node.SetActive(isBlur);
    }
}

/// <summary>A place on a reel: it has all symbols and shows one.</summary>
public sealed class SlotIconManager : Component
{
    const int STEP_MS = 50, MOST_STEPS = 100;

    /// <summary>One for each of <see cref="QMConfig.SLOT_SYMBOLS"/>, in their order.</summary>
    public SlotIconItem[] icons;

    public bool isInited => Array.TrueForAll(icons, static icon => icon.isInited);

    /// <returns>False if the pictures don't load.</returns>
    public async Task<bool> Init()
    {
        for (int i = 0; i < icons.Length; i++) icons[i].InitSymbol(QMConfig.SLOT_SYMBOLS[i]);
        for (int step = 0; !isInited; step++)
        {
            if (step == MOST_STEPS || !this.Exists()) return false;
            await Delay(STEP_MS);
        }
        return true;
    }

    public void SetSymbol(string symbol, bool isBlur)
    {
        for (int i = 0; i < icons.Length; i++)
        {
            bool isShown = QMConfig.SLOT_SYMBOLS[i] == symbol;
            icons[i].Node.SetActive(isShown);
            if (isShown) icons[i].UpdateSymbol(isBlur);
        }
    }
}
