using System.Diagnostics;
using Town.Engine;

namespace Town.Bench;

/// <summary>A busy client without a window: what a full map does in each frame, as far as no picture is needed. Prints milliseconds a frame.</summary>
public static class Frames
{
    const int MapObjects = 3000;

    public static void Run(int count)
    {
        Log.Written += static (_, _, _) => { };
        MainThread.Enter();
        FirstScene.Build();
        while (!CoroutineManager.instance.Exists()) Loop.Frame(1 / 60f);
        for (int i = 0; i < MapObjects; i++) new Node($"building {i}").Add<Building>();
        Step(count); // until everything is compiled as well as it will be
        long start = Stopwatch.GetTimestamp();
        Step(count);
        Console.WriteLine((Stopwatch.GetElapsedTime(start).TotalMilliseconds / count).ToString("0.####", System.Globalization.CultureInfo.InvariantCulture));
    }

    static void Step(int count)
    {
        for (int i = 0; i < count; i++)
        {
            EventManager.Instance.PostEvent("frame");
            Loop.Frame(1 / 60f);
        }
    }

    /// <summary>Walks over cells, listens, counts down and writes the time that is left.</summary>
    sealed class Building : Component
    {
        Vector2i _cell;
        string _text = "";
        int _heard;

        protected override void OnStarted()
        {
            EventManager.Instance.RegisterEvent("frame", _ => _heard++);
            TimerManager.Instance.RepeatCallFunc(_ => _text = UtilsFunc.FormatCooldownTime(_heard), 1);
        }

        protected override void Update()
        {
            for (int i = 0; i < 8; i++) _cell = (_cell + Vector2i.right).perp - new Vector2i(_cell.manhattanMagnitude / 2, 1);
            if (QMConvert.ConvertRewardStrToConfigItemId(QMConfig.MAPITEM_TYPE_ITEM, "12") == _cell.x) _text += "!";
        }
    }
}
