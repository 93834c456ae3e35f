#include "ui/stack/GenericTabButtonScript.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/SeasonEvents.h"
#include "factions/boss/BossTabBadgeScript.h"
#include "ui/effects/VFXManager.h"
#include "ui/HSVColorUtility.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GenericTabButtonScript)
{
    TEMPLATE("Prefabs/frontEnd_generic_tab_button");
    FIELDS(Val_ButtonName, Val_StackCount, SelectTween, DeselectTween, ResetTween, objUnlock, objLocked, objSearch, txtUnlockTeam,
        txtUnlockCount, txtLockedTeam, mNewBadge, lockedUI, mTorvoQuestBadge, m_StackRoot_R51, bossTabBadgeScript, isTextColorModify,
        enableColor, disableColor)
    OPTIONAL_FIELDS(StackRoot, colorizeBGImages, colorizeGlowImages, lockText, feudBadgeRoots, isEnable, vfxMomentPosterParent, activeImg,
        deactiveImg, hideUnusedObject, tabIndex, prependText, appendText)
    OPTIONAL_FIELDS(tabManager) // of a button that stands in the template of its strip, in place of a generated one
    OPERATIONS(OnClickTabButton)
}

void GenericTabButtonScript::OnCreated()
{
    if (!Val_ButtonName) return;
    const RectTransform& place = Val_ButtonName->GetRectTransform();
    cacheLabelAnchoredPosition = place.GetAnchoredPosition();
    cacheOffsetMin = place.GetOffsetMin();
    cacheOffsetMax = place.GetOffsetMax();
}

void GenericTabButtonScript::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &GenericTabButtonScript::RefreshTorvoQuestBadgesUI);
}

void GenericTabButtonScript::ResetLableAnchoredPosition()
{
    RectTransform& place = Val_ButtonName->GetRectTransform();
    place.SetOffsets(cacheOffsetMin, cacheOffsetMax);
    place.SetAnchoredPosition(cacheLabelAnchoredPosition);
}

// ---- Name and state

void GenericTabButtonScript::PopulateTabButton(const std::string& buttonName, bool selected, int index, int fontSize, int stackCount,
    const std::string& before, const std::string& behind, bool isActive, bool isLocked)
{
    UpdateStackCount(stackCount, false);
    isSelected = selected;
    PlayTween(selected ? SelectTween : ResetTween);
    SetTextColor(selected);
    tabIndex = index;
    if (fontSize != -1 && Val_ButtonName) Val_ButtonName->OverrideInitialFontSize(fontSize);
    ChangeButtonText(buttonName, before, behind);
    GetObject().SetActive(isActive);
    if (isActive) Switch(lockedUI, isLocked);
}

void GenericTabButtonScript::ChangeButtonText(const std::string& text, const std::string& before, const std::string& behind)
{
    if (before != "null") prependText = before;
    if (behind != "null") appendText = behind;
    if (Val_ButtonName) Val_ButtonName->SetText(prependText + text + appendText);
}

void GenericTabButtonScript::ColourText(bool isOn)
{
    if (Val_ButtonName) Val_ButtonName->SetColor(isOn ? enableColor : disableColor);
}

void GenericTabButtonScript::SetTextColor(bool isOn)
{
    if (isTextColorModify) ColourText(isOn);
}

void GenericTabButtonScript::SetEnableButton(bool isOn)
{
    isEnable = isOn;
    ColourText(isOn);
}

void GenericTabButtonScript::Colorize(const Color& bgColor, const Color& glowColor)
{
    for (const Ref<Image>& image : colorizeBGImages)
        if (image) image->SetColor(HSVColorUtility::MixColorHueSat(image->GetColor(), bgColor));
    for (const Ref<Image>& image : colorizeGlowImages)
        if (image) image->SetColor(HSVColorUtility::MixColorHueSat(image->GetColor(), glowColor));
}

void GenericTabButtonScript::SetVisuallyButton(const Ptr<Sprite>& activeSprite, const Ptr<Sprite>& inactiveSprite)
{
    for (const Ref<SceneObject>& object : hideUnusedObject) Switch(object, false);
    if (activeImg && activeSprite) activeImg->SetSprite(activeSprite);
    if (deactiveImg && inactiveSprite) deactiveImg->SetSprite(inactiveSprite);
}

// ---- Counter and badges

void GenericTabButtonScript::UpdateStackCount(int newCount, bool showNumber)
{
    Switch(m_StackRoot_R51, newCount >= 1);
    if (newCount >= 1 && Val_StackCount) Val_StackCount->SetText(showNumber ? Grouped(newCount) : "");
}

void GenericTabButtonScript::SetStackState_R51(bool active) { Switch(m_StackRoot_R51, active); }
void GenericTabButtonScript::SetActiveNewBadge(bool active) { Switch(mNewBadge, active); }

void GenericTabButtonScript::SetBossBadge(const std::string& text, int colorEnum)
{
    if (!bossTabBadgeScript) return;
    bossTabBadgeScript->GetObject().SetActive(!text.empty());
    bossTabBadgeScript->Populate(text, BossTabBadgeScript::BGColorEnum(colorEnum));
}

void GenericTabButtonScript::RefreshTorvoQuestBadgesUI()
{
    if (PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->HasTorvoQuest()) mTorvoQuestBadge.Populate(true);
}

void GenericTabButtonScript::DisplayMomentPosterVFX(bool display)
{
    if (!vfxMomentPosterParent) return;
    const Ref<SceneObject> parent = &vfxMomentPosterParent->GetObject();
    if (!display) return Empty(parent);
    if (const Ref<SceneObject> effect = VFXManager::ReplaceAt(parent, "R57/FX_MomentPosterTab"))
        effect->GetTransform().SetLocalScale({0.4f, 0.4f, 0.4f});
}

// ---- Taps and lock

void GenericTabButtonScript::AddClickListener(const Ref<UITabManager>& manager)
{
    tabManager = manager;
    if (const Ref<Button> button = GetComponentBelow<Button>(Inactive::Include)) {
        button->clicked -= Bind(this, &GenericTabButtonScript::OnClickTabButton);
        button->clicked += Bind(this, &GenericTabButtonScript::OnClickTabButton);
    }
    const bool isForMoves = tabIndex < manager->GetTabConfigs().Count() &&
                            manager->GetTabConfigs()[size_t(tabIndex)].tabScreenTemplateName == "frontEnd_roster_move_default";
    if (isForMoves && mTorvoQuestBadge.TorvoBadge) mTorvoQuestBadge.TorvoBadge->QuestBadge = NewbieTorvoQuestBadge::SSMoveTab;
    RefreshTorvoQuestBadgesUI();
}

void GenericTabButtonScript::OnClickTabButton()
{
    if (!isEnable && ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->PlayDisableButtonSound();
    if (tabManager) tabManager->OnClickTab(tabIndex);
}

void GenericTabButtonScript::SetLocked(bool locked)
{
    _isLocked = locked;
    Switch(lockedUI, locked);
}

void GenericTabButtonScript::SetLockTabButton(const std::string& text)
{
    if (lockText) lockText->SetText(text);
}

void GenericTabButtonScript::ShowLockToast(const std::string& key) { Toast(key); }

void GenericTabButtonScript::ShowLockedInfo(const std::string& text)
{
    if (text.empty()) return;
    const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
    if (!tooltip) return;
    const Ref<SceneObject> target = lockedUI ? lockedUI : Ref<SceneObject>(&GetObject());
    tooltip->Show(target, {.tailDirection = UIToolTipController::TailDirection::Down, .fixedWidth = 320}, text);
}
