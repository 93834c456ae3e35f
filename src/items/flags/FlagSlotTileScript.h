#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class FlagManager;
class FlagSlot;
class FlagSlotMainController;
class FlagSlotUI;
class FlagTileScript;
class GreyOut;
class Text;
class UITweenController;

// A slot for a flag: locked until the player's level or money is enough, empty, or with its flag.
class FlagSlotTileScript : public Component {
    COMPONENT(FlagSlotTileScript, Component)
public:
    ENUM_IN_CLASS(FlagSlotState, LockByLevel = 0, LockByCurrency, Empty, Equiped)

    void Populate(const Ptr<FlagSlotUI>& entry, const Ptr<FlagManager>& manager, const Ref<FlagSlotMainController>& screen);
    void SetFlagSlotState(FlagSlotState state);
    void PlayUnlockTween() { m_effect = StartRoutine(UnlockEffect()); }
    void ForceRebuildLayout();

    void OnSelectFlag(); // the tap on the slot
    void OnUnlockSlot();
    void OnClickInfo();

    bool IsThisSlot(std::string_view id) const;
    const Ref<FlagTileScript>& GetFlagTile() const { return equipedFlagScript; } // none without a flag
    Ref<SceneObject> GetUnlockButton() const { return unlockButton; }
    Ref<SceneObject> GetEquipButton() const { return isUnlockingAnimation ? nullptr : equipButton; }

    // Parts of the template
    Ref<Text> titleText, emptyLabel;
    Ref<SceneObject> levelArea; // until the player's level opens it
    Ref<Text> levelRequireText, aboutText;
    Ref<SceneObject> lockedArea, emptyArea, equipedArea, flagTilePrefab, newIcon, infoButton, costArea, unlockButton, equipButton;
    List<Ref<SceneObject>> costs; // each with "Icon" and "Val"
    Ref<GreyOut> unlockGrey;      // the player is too poor
    Ref<UITweenController> unlockableTween, newIconLoopTween, unlockTween, notEnoughTween;
    Ref<SceneObject> unlockVFX;
    Ptr<AudioClip> unlockSound;

private:
    FlagSlotState StateOf() const;
    void ResetUI();
    void PopulateNewIcon();
    void PopulateCurrency();
    void ShowFlag();
    Routine ShowAsNew();
    Routine UnlockEffect();

    Ptr<FlagSlotUI> flagSlotUI;
    Ptr<FlagManager> flagManager;
    Ref<FlagSlotMainController> flagSlotMainController;
    Ref<FlagTileScript> equipedFlagScript;
    FlagSlotState currState = FlagSlotState::Empty;
    bool isUnlockingAnimation = false;
    RoutineHandle m_new, m_effect; // of the slot that is shown; another one ends them
};
