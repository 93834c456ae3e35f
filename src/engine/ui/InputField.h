#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Control.h"

class CharacterFilter;
class Image;
class Text;
struct KeyStroke;

ENUM(InputContent, Standard = 0, Integer, Decimal, Alphanumeric, Password)
ENUM(InputLines, Single = 0, MultiSubmit, MultiNewline) // whether text wraps, and whether the return key ends the editing

// A text that the player edits. Lengths and positions count UTF-16 units.
class InputField : public Control, public PointerClickHandler, public BeginDragHandler, public DragHandler, public UpdateSelectedHandler {
    COMPONENT(InputField, Control)
public:
    Ref<Text> label;       // shows the text
    Ref<Text> placeholder; // seen while there is none
    InputContent content = InputContent::Standard;
    InputLines lines = InputLines::Single;

    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text); // cut at the limit, but not filtered
    void SetLimit(int limit);            // 0 for none

    // Each filter judges what the one before it answered.
    void AddFilter(const Ref<CharacterFilter>& filter) { m_filters.Add(filter); }
    void RemoveFilter(const Ref<CharacterFilter>& filter) { m_filters.Remove(filter); }

    bool IsFocused() const { return m_focused; }
    void Focus();
    bool WasCanceled() const { return m_canceled; } // with Escape; what was typed stays

    List<BoundCall> onValueChanged, onEndEdit;
    Event<> begun;                     // the editing
    Event<const std::string&> changed; // also by code, when the text differs
    Event<const std::string&> ended;
    Event<const std::string&> submitted; // with the return key, before it ends

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterAnimation() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override {}
    void OnDrag(PointerEvent& event) override;
    void OnDeselect(InputEvent& event) override;
    void OnUpdateSelected(InputEvent& event) override;

private:
    void Finish(bool canceled);
    void Press(const KeyStroke& stroke);
    void PressWithControl(const KeyStroke& stroke);
    void Insert(std::string_view text);
    char16_t Judge(const std::string& text, int position, char16_t added) const;
    void MoveCaret(int position, bool select);
    void MoveLine(float lines, bool select);
    void DeleteSelected();
    void DeleteTowards(int way);
    void Assign(std::string text, int caret);
    void Show();
    void ShowCaret();
    std::string GetShownText() const;
    size_t ToShown(int position) const; // a byte of the shown text
    int FromShown(size_t byte) const;
    int PositionAt(const PointerEvent& event) const;

    std::string m_text;
    int m_limit = 0;
    List<Ref<CharacterFilter>> m_filters;
    int m_caret = 0, m_selectionStart = 0; // the selection lies between them
    bool m_focused = false, m_canceled = false;
    float m_blink = 0, m_scroll = 0;
    Ref<Image> m_caretImage, m_selection;
};
