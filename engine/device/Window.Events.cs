/*
 * Carries what SDL reports to the rest of the engine: pointers and the wheel to Input, keys and
 * text to Typing, focus, pause and quitting to Loop. ReadEvents empties the queue before a frame
 * is run and hands the longer cases to the methods below it. On the way, places are turned from
 * SDL's counting into the game's. FollowTyping works in the other direction: when the place of
 * typing changes, it tells SDL where text is entered, or that it has ended.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Town.Engine;

public sealed unsafe partial class Window
{
    /// <summary>
    /// The fingers that are down, in the order they came; Finger goes by their place in it.
    /// </summary>
    readonly List<SDL_FingerID> _fingers = [];

    void ReadEvents()
    {
        SDL_Event it;
        while (SDL_PollEvent(&it))
        {
            // The range spans keys, mouse and fingers. Window events lie below it, so a mere
            // resize doesn't reset the idle time that Run works out from _lastTouch.
            if (it.Type is >= SDL_EventType.SDL_EVENT_KEY_DOWN and < SDL_EventType.SDL_EVENT_CLIPBOARD_UPDATE && !PassesBy(it))
                _lastTouch = Clock.RealSeconds;
            switch (it.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT: Loop.Quit(); break;

                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                    Measure();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: Loop.RaiseFocus(true); break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    // Comes before the focus is reported, so the press has ended by the time
                    // listeners hear of the loss.
                    LetGo();
                    Loop.RaiseFocus(false);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN: Hide(true); break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN: Hide(false); break;

                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when it.button.button == 1:
                    Input.Feed(TouchPhase.Began, At(it.button.x, it.button.y));
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when it.button.button == 1:
                    Input.Feed(TouchPhase.Ended, At(it.button.x, it.button.y));
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION: Input.Feed(TouchPhase.Moved, At(it.motion.x, it.motion.y)); break;
                case SDL_EventType.SDL_EVENT_FINGER_DOWN: Finger(TouchPhase.Began, it.tfinger); break;
                case SDL_EventType.SDL_EVENT_FINGER_MOTION: Finger(TouchPhase.Moved, it.tfinger); break;
                case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                    Finger(TouchPhase.Ended, it.tfinger);
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Input.FeedWheel(it.wheel.y); break;

                // Has to stand before the plain key case, or Alt+Return would reach Typing as
                // Enter.
                case SDL_EventType.SDL_EVENT_KEY_DOWN when AsksForFullScreen(it.key):
                    SDL_SetWindowFullscreen(_window, (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN: Press(it.key); break;
                case SDL_EventType.SDL_EVENT_TEXT_INPUT: Typing.Feed(it.text.GetText() ?? ""); break;
                case SDL_EventType.SDL_EVENT_TEXT_EDITING: Typing.FeedComposition(it.edit.GetText() ?? ""); break;
            }
        }
    }

    /// <summary>Whether the mouse only crosses this window while its owner works in another one.</summary>
    bool PassesBy(SDL_Event it) =>
        it.Type == SDL_EventType.SDL_EVENT_MOUSE_MOTION && (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0;

    /// <summary>Turns the system's points, counted from the upper left, into the game's pixels, counted from the lower left.</summary>
    Vector2 At(float x, float y)
    {
        // With density 2 and a screen 1440 high, the point (100, 50) becomes the pixel (200,
        // 1340).
        float density = SDL_GetWindowPixelDensity(_window);
        return new(x * density, Screen.Height - y * density);
    }

    /// <summary>Ends a press when the window loses the focus: the release will go to another window.</summary>
    void LetGo()
    {
        float x, y;
        if ((SDL_GetMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0) Input.Feed(TouchPhase.Cancelled, At(x, y));
    }

    /// <summary>Passes on the second finger, for pinching. The first one already arrives as the mouse, and more are ignored.</summary>
    void Finger(TouchPhase phase, SDL_TouchFingerEvent it)
    {
        if (phase == TouchPhase.Began && !_fingers.Contains(it.fingerID)) _fingers.Add(it.fingerID);
        // SDL gives fingers as shares of the window from 0 to 1, so no density is needed: (0.25,
        // 0.25) on 1280 x 720 becomes (320, 540).
        if (_fingers.IndexOf(it.fingerID) == 1) Input.Feed(phase, new(it.x * Screen.Width, (1 - it.y) * Screen.Height), finger: 1);
        // Only after feeding, as the line above must still find the finger to pass on its end.
        if (phase == TouchPhase.Ended) _fingers.Remove(it.fingerID);
    }

    void Hide(bool hidden)
    {
        // A second event for the same state stops here, so RaisePause is called only when the
        // state changes.
        if (_hidden == hidden) return;
        _hidden = hidden;
        _lastTouch = Clock.RealSeconds; // only its owner hides a window or brings it back
        Loop.RaisePause(hidden);
    }

    static bool AsksForFullScreen(SDL_KeyboardEvent it) =>
        !it.repeat && (it.key == SDL_Keycode.SDLK_F11 || (it.key == SDL_Keycode.SDLK_RETURN && (it.mod & SDL_Keymod.SDL_KMOD_ALT) != 0));

    static void Press(SDL_KeyboardEvent it)
    {
        // Ctrl or the GUI key, which is Command on a Mac.
        bool control = (it.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        // Letters without control give null here; what they write arrives separately as text
        // input.
        EditKey? key = it.key switch
        {
            SDL_Keycode.SDLK_BACKSPACE => EditKey.Backspace,
            SDL_Keycode.SDLK_DELETE => EditKey.Delete,
            SDL_Keycode.SDLK_LEFT => EditKey.Left,
            SDL_Keycode.SDLK_RIGHT => EditKey.Right,
            SDL_Keycode.SDLK_HOME => EditKey.Home,
            SDL_Keycode.SDLK_END => EditKey.End,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => EditKey.Enter,
            SDL_Keycode.SDLK_A when control => EditKey.SelectAll,
            SDL_Keycode.SDLK_C when control => EditKey.Copy,
            SDL_Keycode.SDLK_X when control => EditKey.Cut,
            SDL_Keycode.SDLK_V when control => EditKey.Paste,
            _ => null,
        };
        // Editing keys also act on repeats, so holding Backspace goes on deleting. Escape, Back
        // and F10 count once however long they are held.
        if (key is { } edit) Typing.Feed(edit);
        else if (it.key is SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK && !it.repeat) Input.FeedEscape();
        else if (it.key == SDL_Keycode.SDLK_F10 && !it.repeat) Input.FeedTools();
    }

    /// <summary>
    /// Handles Typing.PlaceChanged from the constructor until Dispose.
    /// </summary>
    void FollowTyping()
    {
        if (Typing.Place is not { } place)
        {
            SDL_StopTextInput(_window);
            return;
        }
        float density = SDL_GetWindowPixelDensity(_window);
        // The reverse of At: with density 2 and height 1440, the pixel (200, 1340) becomes the
        // point (100, 50).
        var caret = new SDL_Rect { x = (int)(place.X / density), y = (int)((Screen.Height - place.Y) / density), w = 1, h = 1 };
        SDL_SetTextInputArea(_window, &caret, 0);
        // The area is set at every change, but input is started only if it isn't running yet.
        if (!SDL_TextInputActive(_window)) SDL_StartTextInput(_window);
    }
}
