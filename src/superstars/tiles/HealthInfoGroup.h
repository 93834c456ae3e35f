#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Button;
class Image;
class PVEPrepScreenWrestlerSlot;
class Text;
class Value;

ENUM(HealthInfoState, SINGLE_HEAL = 0, MAX_HEAL, INJURED, REQUEST_HELP)

// The health beside a superstar, for as long as something is missing, and the button that heals it with health packs.
class HealthInfoGroup : public Component {
    COMPONENT(HealthInfoGroup, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar, const Ref<PVEPrepScreenWrestlerSlot>& slot = nullptr);
    void Refresh(); // hosts call it all the time
    void SetHealActive(bool active);
    int GetMaxHealHealthPackCount(bool& isFullHeal) const; // the packs that a full heal would take now
    void OnClickHeal();
    void OnClickToggleHealButton(); // between one pack and as many as it takes

    HealthInfoState currState() const { return m_CurrState; }
    Callback<> onSuccesfullyHeathWrestler;

    // Parts of the template
    bool isOpponent = false; // of a foe: nothing can be done about it
    Ref<SceneObject> healthRootObject, toggleButtonGroup, healButtonRoot;
    Ref<Text> healthLabel, costLabel, buttonLabel, descriptionLabel;
    Ref<Image> healthBar;
    Ref<Button> healButton;

private:
    struct Health {
        int current = 0, full = 0;
    };
    Health Read() const;
    void SetState(HealthInfoState state);
    void WriteTexts();
    void OnHealed(bool success, const Value&);
    Routine Fill(float target);

    Ptr<WrestlerItem> wrestler;
    Ref<PVEPrepScreenWrestlerSlot> mParentSlotScript;
    HealthInfoState m_CurrState = HealthInfoState::SINGLE_HEAL;
    RoutineHandle m_filling;
};
