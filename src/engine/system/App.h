#pragma once
#include "engine/system/Hook.h"

#include <string>

struct SDL_Window;
union SDL_Event;

// The program around the game: its window and its life.
class App {
public:
    struct Options {
        bool headless = false;
        int width = 540, height = 960; // pixels; the game stands upright
    };
    // Freed memory stays with the program: else a large reply costs several times as much, for it goes back to the system and
    // comes anew. More is at hand before it is needed. First of all in each program that runs the game.
    static void KeepMemory();
    // Opens the window. Throws std::runtime_error if there is none to be had.
    static void Start(const Options& options);
    // Runs onRegister, then onInitialise; the first scene comes after it.
    static void Prepare();
    // Frames on the wall clock until somebody quits; returns the exit code.
    static int Run();
    // One frame, or a moment of rest while paused.
    static void Step();
    // The frame goes on to its end. Then the game loses focus and is paused, as on a phone, before it hears that it ends.
    static void Quit(int exitCode = 0);
    static bool IsQuitting();
    // Runs onQuit and onExit and closes the window; Run does it by itself.
    static void Finish();

    // A minimised window is a pause: no frames and no game time.
    static void SetPaused(bool paused);
    static bool IsPaused();
    static void SetFocused(bool focused);
    static bool IsFocused();

    static SDL_Window* GetWindow(); // none when headless
    // The whole window has to lie on the screen, with its frame and title bar: on a laptop's, players could otherwise neither see what
    // stands at the game's edges nor move or close it.
    static void FitToDesktop();
    static int Width();
    static int Height();
    static void SetSize(int width, int height);

    static Hook<> onRegister;   // features make themselves known
    static Hook<> onInitialise; // and may use each other; objects can be made
    static Hook<bool> onPause, onFocus;
    static Hook<bool&> onClosing; // the player closes the window; whoever asks him first whether he means it says false
    static Hook<> onQuit;         // the game ends; preferences are saved after this
    static Hook<> onExit;         // no frame will follow: threads are joined, sockets and files closed
    static Hook<> onLowMemory;
    static Hook<const std::string&> onLink; // an address of the game was opened from outside
    static Hook<const SDL_Event&> onEvent;  // touches, keys and whatever else the system reports
};
