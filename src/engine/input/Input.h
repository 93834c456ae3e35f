#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include <string>
#include <string_view>

// clang-format off
enum class Key {
    None, Escape, Return, Tab, Backspace, Delete, Space,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    Shift, Control, Alt,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Count
};
// clang-format on

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// Positions are pixels from the bottom left of the screen.
struct Touch {
    int id = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position, delta;
    float time = 0; // seconds since its last change
};

// One stroke of the keyboard, in the order of typing: a key (repeated while held) or typed text.
struct KeyStroke {
    Key key = Key::None;
    bool shift = false, control = false;
    std::string text;
};

// What fingers, mouse and keyboard do, untouched by any input lock. It changes once per frame, before the event system runs.
// The left mouse button is touch 0, since the game reads touches.
class Input {
public:
    static const List<Touch>& Touches();
    static const Touch* FindTouch(int id);

    static bool IsHeld(Key key);
    static bool WasPressed(Key key);
    static void UseUp(Key key); // nobody else hears of it in this frame
    static const List<KeyStroke>& KeyStrokes();

    static bool HasMouse(); // it has moved or clicked at least once
    static Vector2 MousePosition();
    static Vector2 Wheel();               // lines turned in this frame, y up
    static bool IsButtonHeld(int button); // 0 left, 1 right, 2 middle

    // What happens. The window and the tests call these; a touch that begins and ends within one frame is seen in two.
    static void TouchDown(int id, Vector2 position);
    static void TouchMove(int id, Vector2 position);
    static void TouchUp(int id, Vector2 position);
    static void TouchCancel(int id);
    static void MouseMove(Vector2 position);
    static void MouseDown(int button, Vector2 position);
    static void MouseUp(int button, Vector2 position);
    static void TurnWheel(Vector2 lines);
    static void KeyDown(Key key);
    static void KeyUp(Key key);
    static void Type(std::string_view text);

    static void Advance(); // takes over what has happened since the last frame
    static void Reset();
};
