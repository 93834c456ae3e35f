#include "engine/ui/InputField.h"

#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/system/Clock.h"
#include "engine/ui/CharacterFilter.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <SDL.h>

DESCRIBE(InputField)
{
    FIELDS(label, content, lines, m_limit, m_text, onValueChanged, onEndEdit)
    FIELD(placeholder).Optional();
}

static constexpr std::string_view kBullet = "\u2022"; // in the place of each unit of a password

void InputField::OnEnabled()
{
    Control::OnEnabled();
    if (label) label->SetTags(false);
    Show();
}

void InputField::OnDisabled()
{
    Finish(false);
    Control::OnDisabled();
}

static float LineHeightOf(const Text& label) { return label.GetPreferredHeight("A", label.GetShownSize(), 1000); }

// ---- Text

void InputField::SetText(std::string_view text) { Assign(m_limit > 0 ? CutText(text, m_limit) : std::string(text), INT32_MAX); }

void InputField::SetLimit(int limit)
{
    m_limit = limit;
    SetText(m_text);
}

void InputField::Assign(std::string text, int caret)
{
    bool differs = text != m_text;
    m_text = std::move(text);
    m_caret = m_selectionStart = std::clamp(caret, 0, TextLength(m_text));
    Show();
    if (!differs) return;
    std::string now = m_text; // a listener may change it
    RunAll(onValueChanged, now);
    changed(now);
}

static bool Fits(InputContent content, char16_t unit, int position)
{
    bool digit = unit >= '0' && unit <= '9';
    switch (content) {
    case InputContent::Integer: return digit || (unit == '-' && position == 0);
    case InputContent::Decimal: return digit || unit == '.' || (unit == '-' && position == 0);
    case InputContent::Alphanumeric: return IsLetterOrDigit(unit);
    default: return true;
    }
}

char16_t InputField::Judge(const std::string& text, int position, char16_t added) const
{
    if (added == '\r' || (added == '\n' && lines == InputLines::Single)) return 0;
    if (added < ' ' && added != '\n' && added != '\t') return 0;
    if (!Fits(content, added, position)) return 0;
    for (const Ref<CharacterFilter>& filter : m_filters) {
        if (filter && added) added = filter->FilterCharacter(text, position, added);
    }
    return added;
}

void InputField::Insert(std::string_view text)
{
    DeleteSelected();
    std::u16string all = ToUtf16(m_text), added = ToUtf16(text);
    size_t caret = size_t(m_caret);
    for (size_t i = 0; i < added.size();) {
        const bool beginsPair = added[i] >= 0xD800 && added[i] < 0xDC00 && i + 1 < added.size();
        const size_t length = beginsPair ? 2 : 1;
        std::u16string character;
        for (size_t k = 0; k < length; ++k) {
            if (char16_t unit = Judge(FromUtf16(all), int(caret + k), added[i + k])) character += unit;
        }
        i += length;
        if (character.size() != length) continue;
        if (m_limit > 0 && all.size() + length > size_t(m_limit)) break;
        all.insert(caret, character);
        caret += length;
    }
    Assign(FromUtf16(all), int(caret));
}

void InputField::DeleteSelected()
{
    if (m_caret == m_selectionStart) return;
    auto [from, to] = std::minmax(m_caret, m_selectionStart);
    Assign(Substring(m_text, 0, from) + Substring(m_text, to), from);
}

// Deletes the selection, or without one the character before (-1) or behind (1) the caret.
void InputField::DeleteTowards(int way)
{
    if (m_caret == m_selectionStart) MoveCaret(m_caret + way, true);
    DeleteSelected();
}

// ---- Keys

void InputField::OnUpdateSelected(InputEvent& event)
{
    if (!m_focused) return;
    event.used = true; // arrows and the return key mean the text
    for (const KeyStroke& stroke : List<KeyStroke>(Input::KeyStrokes())) {
        if (m_focused) Press(stroke);
    }
}

void InputField::Press(const KeyStroke& stroke)
{
    switch (stroke.key) {
    case Key::None: Insert(stroke.text); break;
    case Key::Backspace: DeleteTowards(-1); break;
    case Key::Delete: DeleteTowards(1); break;
    case Key::Left: MoveCaret(m_caret - 1, stroke.shift); break;
    case Key::Right: MoveCaret(m_caret + 1, stroke.shift); break;
    case Key::Up: MoveLine(1, stroke.shift); break;
    case Key::Down: MoveLine(-1, stroke.shift); break;
    case Key::Home: MoveCaret(0, stroke.shift); break;
    case Key::End: MoveCaret(INT32_MAX, stroke.shift); break;
    case Key::Escape: // as on a phone, where the back key first closes the keyboard
        Finish(true);
        Input::UseUp(Key::Escape);
        break;
    case Key::Return:
        if (lines == InputLines::MultiNewline) {
            Insert("\n");
        } else {
            submitted(std::string(m_text));
            Finish(false);
        }
        break;
    default:
        if (stroke.control) PressWithControl(stroke);
    }
}

void InputField::PressWithControl(const KeyStroke& stroke)
{
    if (stroke.key == Key::A) {
        m_selectionStart = 0;
        MoveCaret(INT32_MAX, true);
    } else if (stroke.key == Key::V) {
        const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
        Insert(text ? text.get() : "");
    } else if (stroke.key == Key::C || stroke.key == Key::X) {
        if (content == InputContent::Password || m_caret == m_selectionStart) return;
        const auto [from, to] = std::minmax(m_caret, m_selectionStart);
        SDL_SetClipboardText(Substring(m_text, from, to - from).c_str());
        if (stroke.key == Key::X) DeleteSelected();
    }
}

void InputField::MoveCaret(int position, bool select)
{
    position = std::clamp(position, 0, TextLength(m_text));
    // Never between the two halves of a character.
    if (TextLength(Substring(m_text, 0, position)) < position) position += position > m_caret ? 1 : -1;
    m_caret = position;
    if (!select) m_selectionStart = m_caret;
    m_blink = 0;
}

void InputField::MoveLine(float up, bool select)
{
    if (!label || lines == InputLines::Single) return;
    Vector2 point = label->GetCaretPosition(ToShown(m_caret));
    float height = LineHeightOf(*label);
    point.y += height * (up + 0.5f); // from the foot of the line to the middle of the other one
    MoveCaret(FromShown(label->GetCharacterAt(point)), select);
}

// ---- Focus

void InputField::Focus()
{
    if (m_focused || !CanBePressed()) return;
    EventSystem::Current().Select(&GetObject());
    m_focused = true;
    m_canceled = false;
    MoveCaret(INT32_MAX, false);
    SDL_StartTextInput();
    Show();
    begun();
}

void InputField::Finish(bool canceled)
{
    if (!std::exchange(m_focused, false)) return;
    m_canceled = canceled;
    SDL_StopTextInput();
    m_caret = m_selectionStart = 0;
    Show();
    const Ref<SceneObject> object = &GetObject(); // a listener may destroy it
    const std::string text = m_text;
    RunAll(onEndEdit, text);
    ended(text);
    if (!m_focused && object && EventSystem::Current().GetSelected() == object) EventSystem::Current().Select(nullptr);
}

void InputField::OnDeselect(InputEvent&) { Finish(false); }

void InputField::OnPointerDown(PointerEvent& event)
{
    Control::OnPointerDown(event);
    if (m_focused) MoveCaret(PositionAt(event), false);
}

void InputField::OnPointerClick(PointerEvent& event)
{
    if (event.button != PointerButton::Left || m_focused) return;
    Focus();
    if (m_focused) MoveCaret(PositionAt(event), false);
}

void InputField::OnDrag(PointerEvent& event)
{
    if (m_focused) MoveCaret(PositionAt(event), true);
}

int InputField::PositionAt(const PointerEvent& event) const
{
    if (!label) return 0;
    return FromShown(label->GetCharacterAt(ToLocalPoint(label->GetObject(), event.position)));
}

// ---- Picture

std::string InputField::GetShownText() const
{
    if (content != InputContent::Password) return m_text;
    std::string shown;
    for (int i = TextLength(m_text); i > 0; --i) shown += kBullet;
    return shown;
}

size_t InputField::ToShown(int position) const
{
    return content == InputContent::Password ? size_t(position) * kBullet.size() : Substring(m_text, 0, position).size();
}

int InputField::FromShown(size_t byte) const
{
    return content == InputContent::Password ? int(byte / kBullet.size()) : TextLength(std::string_view(m_text).substr(0, byte));
}

void InputField::Show()
{
    if (label) label->SetText(GetShownText());
    if (placeholder) placeholder->SetComponentEnabled(m_text.empty());
    if (!m_focused && m_caretImage) ShowCaret();
}

void InputField::OnAfterAnimation()
{
    if (!m_focused || !label) return;
    m_blink += Clock::UnscaledDelta();
    ShowCaret();
}

static Ref<Image> MakeMark(const Text& label, std::string_view name, Color color)
{
    Image& image = SceneObject::MakeUI(name, &label.GetObject()).AddComponent<Image>();
    image.GetRectTransform().SetAnchors(label.GetRectTransform().GetPivot(), label.GetRectTransform().GetPivot());
    image.GetRectTransform().SetPivot({0, 0});
    image.SetColor(color);
    image.SetCatchesTouches(false);
    return &image;
}

void InputField::ShowCaret()
{
    if (!m_caretImage) {
        m_selection = MakeMark(*label, "Selection", {0.3f, 0.55f, 1, 0.4f});
        m_caretImage = MakeMark(*label, "Caret", label->GetColor());
    }
    constexpr float kBlink = 1, kCaretWidth = 2;
    Vector2 caret = label->GetCaretPosition(ToShown(m_caret)), start = label->GetCaretPosition(ToShown(m_selectionStart));
    float height = LineHeightOf(*label);
    m_caretImage->GetObject().SetActive(m_focused && std::fmod(m_blink, kBlink) < kBlink / 2);
    m_caretImage->GetRectTransform().SetAnchoredPosition(caret);
    m_caretImage->GetRectTransform().SetSizeDelta({kCaretWidth, height});
    // A selection over several lines is marked as the block that it spans.
    Rect line = label->GetRectTransform().GetRect();
    float left = caret.y == start.y ? std::min(caret.x, start.x) : line.x;
    float right = caret.y == start.y ? std::max(caret.x, start.x) : line.Right();
    m_selection->GetObject().SetActive(m_focused && m_caret != m_selectionStart);
    m_selection->GetRectTransform().SetAnchoredPosition({left, std::min(caret.y, start.y)});
    m_selection->GetRectTransform().SetSizeDelta({right - left, height + std::abs(caret.y - start.y)});
    if (lines != InputLines::Single) return;

    // A line that is too long follows the caret.
    float wanted = m_scroll;
    if (caret.x - m_scroll > line.Right() - kCaretWidth) wanted = caret.x - line.Right() + kCaretWidth;
    if (caret.x - m_scroll < line.x) wanted = caret.x - line.x;
    if (!m_focused) wanted = 0;
    RectTransform& place = label->GetRectTransform();
    place.SetAnchoredPosition(place.GetAnchoredPosition() + Vector2{m_scroll - wanted, 0});
    m_scroll = wanted;
}
