#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Button;
class EnforcerSlot;
class EnforcerSlotView;

// The panel above the roster in which the player chooses the enforcers of a chapter.
class EnforcerEquipController_R46 : public Component {
    COMPONENT(EnforcerEquipController_R46, Component)
public:
    void Populate(const List<Ptr<EnforcerSlot>>& slots, const std::string& chapterID, bool didJoin, bool fromMap);
    void EquipEnforcer(const Ptr<WrestlerItem>& wrestler); // into the selected slot; it leaves any other one
    void RemoveEnforcer();
    bool IsUsedEnforcer(const Ptr<WrestlerItem>& wrestler) const;
    void UpdateSelectedEnforcer(); // after the roster has changed: an evolution makes a new superstar
    void OnClickAutoFill();        // the best one for each free slot
    void OnClickConfirm();

    Ref<EnforcerSlotView> selectedSlot;
    std::string currentChapterID;
    bool didJoinChapter = false, didFromMap = false;
    bool isChanged = false; // and not saved yet

    Ref<SceneObject> list;
    Ref<EnforcerSlotView> slotPattern;
    Ref<Button> confirmButton;

private:
    bool MayEquip() const; // tells the player when not
    void Select(Ref<EnforcerSlotView> view);
    void Changed();
    void Refresh();
    void OnAnswered(bool succeeded, const Value&);

    List<Ptr<EnforcerSlot>> m_slots; // as the chapter's progress has them
    List<Ref<EnforcerSlotView>> m_views;
    bool m_isSaving = false;
};
