#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioSource;
class Button;
class Image;
class PVEPrepScreenWrestlerSlot;
class Text;
class UITweenController;
class Value;

ENUM(HealthInfoState, SINGLE_HEAL = 0, MAX_HEAL, INJURED, REQUEST_HELP)

// The health beside a superstar, for as long as something is missing, and the button that heals it: with one health pack, with as
// many as it takes, or, for somebody injured, by asking the faction.
class HealthInfoGroup : public Component {
    COMPONENT(HealthInfoGroup, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar);
    void Refresh(); // hosts call it all the time
    void SetHealActive(bool active);
    int GetMaxHealHealthPackCount(bool& isFullHeal) const; // the packs that a full heal would take now
    void OnClickHeal();
    void OnClickToggleHealButton(); // to the other way of healing

    HealthInfoState currState() const { return m_CurrState; }
    Callback<> onSuccesfullyHeathWrestler;

    // Parts of the template
    bool isOpponent = false; // of a foe: nothing can be done about it
    Ref<SceneObject> healthRootObject, toggleButtonGroup, btnSwitch, healButtonRoot, costLabelGroup, healthpackIcon, factionIcon;
    Ref<SceneObject> healVFXRoot, healVFXPrefab; // what is seen where a pack helps
    Ref<Text> healthLabel, costLabel, buttonLabel, descriptionLabel;
    Ref<Image> healthBar;
    Ref<Button> healButton;

    void OnDisabled() override { StopAnimating(); }

private:
    struct Health {
        int current = 0, full = 0;
    };
    Health Read() const;
    bool IsLocked() const; // by a feud or a fight card
    void SetState(HealthInfoState state);
    void ShowRequest(bool isSent);
    void WriteTexts();
    void AskFaction();
    void BuyPack();
    void Heal();
    void OnHealed(bool success, const Value&);
    void StopAnimating();
    Routine AnimateHealToggle(HealthInfoState state);
    Routine AnimateHealthIncrease(float target);

    Ptr<WrestlerItem> wrestler;
    HealthInfoState m_CurrState = HealthInfoState::SINGLE_HEAL;
    RoutineHandle m_animating; // meanwhile nothing else changes
};
