#include "engine/input/Input.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include <algorithm>
#include <array>
#include <map>
#include <SDL.h>

namespace {

constexpr SDL_FingerID kNoFinger = -1;

struct TouchChange {
    int id;
    TouchPhase phase;
    Vector2 position;
};

struct State {
    List<Touch> touches;
    std::vector<TouchChange> changes, later; // of touches, since the last frame
    std::array<bool, static_cast<size_t>(Key::Count)> held = {}, pressed = {}, pressedNext = {};
    List<KeyStroke> strokes, strokesNext;
    Vector2 mouse, mouseNext, wheel, wheelNext;
    std::array<bool, 3> buttons = {};
    bool hasMouse = false;
    std::array<SDL_FingerID, 10> fingers; // by the id of their touch

    State() { fingers.fill(kNoFinger); }
};
State state;

size_t Index(Key key) { return static_cast<size_t>(key); }

Touch* Find(int id)
{
    auto found = std::find_if(state.touches.begin(), state.touches.end(), [id](const Touch& touch) { return touch.id == id; });
    return found == state.touches.end() ? nullptr : &*found;
}

bool HasEnded(const Touch& touch) { return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled; }

// False when the change has to wait for the next frame, since this one already shows another phase of the touch.
bool Apply(const TouchChange& change)
{
    Touch* touch = Find(change.id);
    if (change.phase == TouchPhase::Began) {
        if (touch) return !HasEnded(*touch);
        state.touches.push_back({change.id, TouchPhase::Began, change.position, {}, 0});
        return true;
    }
    if (!touch) return true;
    if (touch->phase == TouchPhase::Began || HasEnded(*touch)) return false;
    if (change.phase != TouchPhase::Canceled) {
        touch->delta += change.position - touch->position;
        touch->position = change.position;
    }
    if (change.phase != TouchPhase::Moved || touch->delta != Vector2()) {
        touch->phase = change.phase;
        touch->time = 0;
    }
    return true;
}

Key KeyOf(SDL_Keycode code)
{
    if (code >= SDLK_a && code <= SDLK_z) return static_cast<Key>(static_cast<int>(Key::A) + (code - SDLK_a));
    if (code >= SDLK_0 && code <= SDLK_9) return static_cast<Key>(static_cast<int>(Key::Digit0) + (code - SDLK_0));
    if (code >= SDLK_F1 && code <= SDLK_F12) return static_cast<Key>(static_cast<int>(Key::F1) + (code - SDLK_F1));
    static constexpr std::pair<SDL_Keycode, Key> kKeys[] = {{SDLK_ESCAPE, Key::Escape}, {SDLK_AC_BACK, Key::Escape},
        {SDLK_RETURN, Key::Return}, {SDLK_KP_ENTER, Key::Return}, {SDLK_TAB, Key::Tab}, {SDLK_BACKSPACE, Key::Backspace},
        {SDLK_DELETE, Key::Delete}, {SDLK_SPACE, Key::Space}, {SDLK_LEFT, Key::Left}, {SDLK_RIGHT, Key::Right}, {SDLK_UP, Key::Up},
        {SDLK_DOWN, Key::Down}, {SDLK_HOME, Key::Home}, {SDLK_END, Key::End}, {SDLK_PAGEUP, Key::PageUp}, {SDLK_PAGEDOWN, Key::PageDown},
        {SDLK_LSHIFT, Key::Shift}, {SDLK_RSHIFT, Key::Shift}, {SDLK_LCTRL, Key::Control}, {SDLK_RCTRL, Key::Control},
        {SDLK_LGUI, Key::Control}, {SDLK_RGUI, Key::Control}, {SDLK_LALT, Key::Alt}, {SDLK_RALT, Key::Alt}};
    for (auto [sdl, key] : kKeys) {
        if (sdl == code) return key;
    }
    return Key::None;
}

// The system numbers fingers as it likes; the game counts them from 0.
int TouchOf(SDL_FingerID finger)
{
    auto known = std::find(state.fingers.begin(), state.fingers.end(), finger);
    if (known == state.fingers.end()) known = std::find(state.fingers.begin(), state.fingers.end(), kNoFinger);
    if (known == state.fingers.end()) return static_cast<int>(state.fingers.size()); // one finger too many
    *known = finger;
    return static_cast<int>(known - state.fingers.begin());
}

// Events count in units of the window, from its top left; on high-density screens a unit has several pixels.
Vector2 ToScreen(int x, int y)
{
    int width = App::Width(), height = App::Height();
    if (App::GetWindow()) SDL_GetWindowSize(App::GetWindow(), &width, &height);
    float scale = static_cast<float>(App::Height()) / static_cast<float>(std::max(height, 1));
    const float edge = (static_cast<float>(width) * scale - static_cast<float>(App::Width())) / 2; // beside the picture
    return {static_cast<float>(x) * scale - edge, static_cast<float>(height - y) * scale};
}

// Fingers count in parts of the window.
Vector2 ToScreen(const SDL_TouchFingerEvent& touch)
{
    int width = App::Width(), height = App::Height();
    if (App::GetWindow()) SDL_GetWindowSizeInPixels(App::GetWindow(), &width, &height);
    const Vector2 inWindow = Vector2(touch.x, 1 - touch.y) * Vector2(static_cast<float>(width), static_cast<float>(height));
    return {inWindow.x - static_cast<float>(width - App::Width()) / 2, inWindow.y};
}

// A finger on a track pad touches no point of the screen; what it does arrives as the mouse.
bool IsOnTrackPad(const SDL_TouchFingerEvent& finger)
{
    const SDL_TouchDeviceType device = SDL_GetTouchDeviceType(finger.touchId);
    return device == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || device == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE;
}

void HearFinger(const SDL_TouchFingerEvent& finger)
{
    if (IsOnTrackPad(finger)) return;
    const int id = TouchOf(finger.fingerId);
    if (finger.type == SDL_FINGERDOWN) return Input::TouchDown(id, ToScreen(finger));
    if (finger.type == SDL_FINGERMOTION) return Input::TouchMove(id, ToScreen(finger));
    Input::TouchUp(id, ToScreen(finger));
    if (id < static_cast<int>(state.fingers.size())) state.fingers[id] = kNoFinger;
}

void HearButton(const SDL_MouseButtonEvent& event)
{
    static constexpr Uint8 kButtons[] = {SDL_BUTTON_LEFT, SDL_BUTTON_RIGHT, SDL_BUTTON_MIDDLE};
    for (int button = 0; button < static_cast<int>(std::size(kButtons)); button++) {
        if (kButtons[button] != event.button) continue;
        if (event.type == SDL_MOUSEBUTTONDOWN) Input::MouseDown(button, ToScreen(event.x, event.y));
        else Input::MouseUp(button, ToScreen(event.x, event.y));
    }
}

// What is let go of is not reported to a window that has lost the focus.
void LetGo()
{
    state.held = {};
    for (size_t id = 0; id < state.fingers.size(); id++)
        if (std::exchange(state.fingers[id], kNoFinger) != kNoFinger) Input::TouchCancel(int(id));
}

// SDL reports fingers twice, the second time as the mouse SDL_TOUCH_MOUSEID.
void Hear(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID) Input::MouseMove(ToScreen(event.motion.x, event.motion.y));
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID) HearButton(event.button);
        break;
    case SDL_MOUSEWHEEL: Input::TurnWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: HearFinger(event.tfinger); break;
    case SDL_KEYDOWN: Input::KeyDown(KeyOf(event.key.keysym.sym)); break;
    case SDL_KEYUP: Input::KeyUp(KeyOf(event.key.keysym.sym)); break;
    case SDL_TEXTINPUT: Input::Type(event.text.text); break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) LetGo();
        break;
    }
}
const bool hooked = App::onEvent.Add(Hear);

} // namespace

const List<Touch>& Input::Touches() { return state.touches; }

const Touch* Input::FindTouch(int id) { return Find(id); }

bool Input::IsHeld(Key key) { return state.held[Index(key)]; }

bool Input::WasPressed(Key key) { return state.pressed[Index(key)]; }

void Input::UseUp(Key key) { state.pressed[Index(key)] = false; }

const List<KeyStroke>& Input::KeyStrokes() { return state.strokes; }

bool Input::HasMouse() { return state.hasMouse; }

Vector2 Input::MousePosition() { return state.mouse; }

Vector2 Input::Wheel() { return state.wheel; }

bool Input::IsButtonHeld(int button) { return button >= 0 && button < 3 && state.buttons[button]; }

void Input::TouchDown(int id, Vector2 position) { state.changes.push_back({id, TouchPhase::Began, position}); }

void Input::TouchMove(int id, Vector2 position) { state.changes.push_back({id, TouchPhase::Moved, position}); }

void Input::TouchUp(int id, Vector2 position) { state.changes.push_back({id, TouchPhase::Ended, position}); }

void Input::TouchCancel(int id) { state.changes.push_back({id, TouchPhase::Canceled, {}}); }

void Input::MouseMove(Vector2 position)
{
    state.hasMouse = true;
    state.mouseNext = position;
    if (state.buttons[0]) TouchMove(0, position);
}

void Input::MouseDown(int button, Vector2 position)
{
    MouseMove(position);
    state.buttons[button] = true;
    if (button == 0) TouchDown(0, position);
}

void Input::MouseUp(int button, Vector2 position)
{
    if (button == 0 && state.buttons[0]) TouchUp(0, position);
    state.buttons[button] = false;
    MouseMove(position);
}

void Input::TurnWheel(Vector2 lines) { state.wheelNext += lines; }

void Input::KeyDown(Key key)
{
    if (key == Key::None) return;
    if (!state.held[Index(key)]) state.pressedNext[Index(key)] = true;
    state.held[Index(key)] = true;
    state.strokesNext.push_back({key, IsHeld(Key::Shift), IsHeld(Key::Control), {}});
}

void Input::KeyUp(Key key) { state.held[Index(key)] = false; }

void Input::Type(std::string_view text) { state.strokesNext.push_back({Key::None, false, false, std::string(text)}); }

// A tap takes two frames. Of those that come faster only the last few wait: older ones would press what has long taken the place.
static void DropOldTaps(std::vector<TouchChange>& waiting)
{
    constexpr int kMostWaiting = 3;
    std::map<int, int> taps; // by finger
    for (const TouchChange& change : waiting) taps[change.id] += change.phase == TouchPhase::Began;
    std::map<int, bool> drops;
    std::erase_if(waiting, [&](const TouchChange& change) {
        if (change.phase == TouchPhase::Began) drops[change.id] = taps[change.id]-- > kMostWaiting;
        return drops[change.id];
    });
}

void Input::Advance()
{
    std::erase_if(state.touches, HasEnded);
    for (Touch& touch : state.touches) {
        touch.phase = TouchPhase::Stationary;
        touch.delta = {};
        touch.time += Clock::UnscaledDelta();
    }
    state.later.clear();
    for (const TouchChange& change : state.changes) {
        bool waits = std::any_of(state.later.begin(), state.later.end(), [&](const TouchChange& other) { return other.id == change.id; });
        if (waits || !Apply(change)) state.later.push_back(change);
    }
    std::swap(state.changes, state.later);
    DropOldTaps(state.changes);

    state.pressed = std::exchange(state.pressedNext, {});
    std::swap(state.strokes, state.strokesNext);
    state.strokesNext.clear();
    state.mouse = state.mouseNext;
    state.wheel = std::exchange(state.wheelNext, {});
}

void Input::Reset() { state = {}; }
