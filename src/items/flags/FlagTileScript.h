#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class FlagBonusController;
class FlagData;
class FlagMainController;
class FlagManager;
class FlagSlotMainController;
class FlagSlotUI;
class FlagUI;
class GreyOut;
class Image;
class Text;
class UITweenController;
class UserFlagData;

// A flag with what it gives and costs. A tap shows what the player can do with it. It stands in three places: in the list of
// flags, above that list with the flag of the slot that is being filled, and within a slot of the slot screen.
class FlagTileScript : public Component {
    COMPONENT(FlagTileScript, Component)
public:
    // One of the two screens is given.
    void Populate(const Ptr<FlagUI>& entry, const Ptr<FlagManager>& manager, const Ptr<FlagSlotUI>& slot,
        const Ref<FlagMainController>& list, bool isTop, const Ref<FlagSlotMainController>& slots);
    void UpdateCurrency();

    void PlayUnlockEffect();
    void PlayEquipShowEffect();
    void PlayEquipHideEffect(); // then the list sorts itself and shows the flag at its top
    void PlayFlagExpireEffect();

    void OnShowDimUI(); // the tap on the tile
    void OnHideDimUI();
    void OnEquipFlag();
    void OnUnlockFlag();
    void OnUpgradeFlag();
    void OnReplaceFlag();
    void OnClickFlagInfo();
    void OnClickTooltipEquip();

    std::string GetFlagID() const;
    const Ptr<FlagUI>& GetFlagUI() const { return flagUI; }
    bool IsThisFlag(std::string_view id) const;

    // For the tutorial's hand. Those that it points at stay free while everything else is locked.
    Ref<SceneObject> GetFlagTapButton() const; // none while the flag is being unlocked
    Ref<SceneObject> GetFlagUnlockButton() const { return Free(unlockButton); }
    Ref<SceneObject> GetFlagEquipButton() const { return Free(equipButton); }
    Ref<SceneObject> GetFlagUpgradeButton() const { return Free(upgradeButton); }

    // Parts of the template
    Ref<Text> nameText, timeText, timeTextEquip, costTitle;
    Ref<Image> icon, activeEquipProgress, deactiveEquipProgress;
    Ref<FlagBonusController> bonuses;
    Ref<SceneObject> timerGroup, timerEquipGroup, maxLevelGroup, newIcon, normalBG, lockedBG, blurImage, expiredImage, tapButton, dimUI;
    List<Ref<SceneObject>> costs; // each with "Icon" and "Val"
    Ref<SceneObject> replaceButton, equipButton, upgradeButton, unlockButton, infoButton;
    Ref<GreyOut> upgradeGrey, unlockGrey; // the player is too poor
    Ref<SceneObject> unlockVFX, tooltipTarget;
    Ref<UITweenController> upgradableTween, unlockTween, equipShowTween, equipHideTween, expireTween, newIconLoopTween, activeEquipTween,
        deactiveEquipTween;
    Ref<UITweenController> unlockShakeTween, upgradeShakeTween;
    Ptr<AudioClip> unlockSound, upgradeSound, equipSound, replaceSound, expireSound, selectSound;

private:
    Ref<SceneObject> Free(const Ref<SceneObject>& button) const;
    void ShowCosts(const Ptr<FlagData>& row);
    void ShowEquipTime();
    void PopulateButtons();
    Routine UpdateTime();
    Routine UpdateTimeEquip();
    Routine ShowAsNew();
    Routine UnlockEffect();
    Routine EquipShow();
    Routine EquipHide();
    Routine FlagExpireEffect();

    Ptr<FlagUI> flagUI;
    Ptr<FlagData> nextFlagLevel; // none at the top
    Ptr<FlagManager> flagManager;
    Ptr<FlagSlotUI> flagSlotUI; // that is being filled
    Ref<FlagMainController> flagMainController;
    Ref<FlagSlotMainController> flagSlotMainController;
    bool isTopEquipFlag = false, isUnlockingAnimation = false;
    RoutineHandle m_time, m_timeEquip, m_new, m_effect; // of the flag that is shown; another one ends them
};
