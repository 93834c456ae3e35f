#include "superstars/mentors/ChangeMentorScreen_R49.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SilencedQuestion.h"
#include "core/EngineUtils.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Material.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/mentors/MentorAvailableScroller_R49.h"
#include "superstars/mentors/MentorRows.h"
#include "superstars/mentors/MentorTitle_R49.h"
#include "superstars/model/MentorItemData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/BreakTrainerController_R45.h"
#include "superstars/trainers/EntourageChange.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(ChangeMentorScreen_R49)
{
    TEMPLATE("Prefabs/fe_change_mentor_screen_r49");
    FIELDS(m_ScrollerContainer, panelPrefab, m_CurrencyRequireAmountLbl, m_CurrencyRequireImg, m_ButtonSetLbl, m_ButtonSet, m_ButtonSetImg,
        m_BlueBackgroundSprite, m_YellowBackgroundSprite, m_GreyBackgroundSprite)
    OPTIONAL_FIELDS(m_TooltipParent, m_CurrencyBalanceAmountLbl)
    BUTTONS(OnClickSetMentor, OnClickTooltip)
}

void ChangeMentorScreen_R49::Show()
{
    const auto* holder = dynamic_cast<const IMentorSlotHolderScreen_R49*>(UIManager::Instance()->TopScreen().get());
    if (!holder) return;
    UIManager::Instance()->QueuePush(
        "fe_change_mentor_screen_r49", New<ScreenInfo>(ScreenInfo{{"wrestlers", holder->GetPlayerWrestlers()}}));
}

Routine ChangeMentorScreen_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(m_ScrollerContainer);
    m_ScrollerList.clear();
    m_panel = nullptr;
    m_selected = nullptr;
    m_ShouldReloadOnFocus = false;
    for (const Ptr<WrestlerItem>& wrestler : info->Get<List<Ptr<WrestlerItem>>>("wrestlers")) {
        if (!wrestler || !wrestler->Form || m_ScrollerList.Count() == kPanels) continue;
        m_ScrollerList.Add(Instantiate(panelPrefab, m_ScrollerContainer)->GetComponent<MentorAvailableScroller_R49>());
        m_ScrollerList.back()->Populate(wrestler, this);
    }
    ShowPrice();
    co_await UIScreen::PushRoutine(info);
}

// ---- News from elsewhere

void ChangeMentorScreen_R49::OnEquipOrUnequipBeltMEE(const Ptr<WrestlerItem>& wrestler)
{
    if (wrestler && m_ScrollerList.Any([&](const auto& panel) { return panel->Concerns(wrestler->Form->GroupID()); }))
        m_ShouldReloadOnFocus = true;
}
void ChangeMentorScreen_R49::OnUpdateEntourageOrRemoveTrainee(const std::string& wrestlerID)
{
    OnEquipOrUnequipBeltMEE(PlayerInfoScript::Resources().GetWrestler(wrestlerID));
}
void ChangeMentorScreen_R49::OnFocus()
{
    if (m_ShouldReloadOnFocus) Reload();
    UIScreen::OnFocus();
}

// The same mentor stays chosen.
void ChangeMentorScreen_R49::Reload()
{
    m_ShouldReloadOnFocus = false;
    const std::string group(m_selected ? m_selected->wrestler->Form->GroupID() : "");
    for (const Ref<MentorAvailableScroller_R49>& panel : m_ScrollerList) {
        const Ptr<WrestlerItem> now = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(panel->GetWrestler()->Form->GroupID());
        panel->Populate(now ? now : panel->GetWrestler(), this);
    }
    const Ptr<MentorItemData> again = m_panel && !group.empty() ? m_panel->FindMentor(group) : nullptr;
    Select(m_panel, again && again->mentorState != MentorState::Current ? again : nullptr);
}

// ---- Choosing

const Ptr<WrestlerItem>& ChangeMentorScreen_R49::Mentored() const { return m_panel->GetWrestler(); }

void ChangeMentorScreen_R49::OnClickMentorTile(const Ref<MentorAvailableScroller_R49>& panel, const Ref<MentorTitle_R49>& tile)
{
    Select(panel, tile->mentorItemData() == m_selected ? nullptr : tile->mentorItemData());
}
void ChangeMentorScreen_R49::Select(const Ref<MentorAvailableScroller_R49>& panel, const Ptr<MentorItemData>& mentor)
{
    m_selected = mentor;
    m_panel = mentor ? panel : nullptr;
    for (const Ref<MentorAvailableScroller_R49>& each : m_ScrollerList) each->SetSelected(mentor);
    ShowPrice();
}

void ChangeMentorScreen_R49::ShowPrice()
{
    const auto shortened = [](int64_t amount) { return EngineUtils::FormatTruncateLargeNum(double(amount)); };
    const int64_t cost = m_selected ? Mentored()->GetCostToSetNewTrainer(m_selected->wrestler) : 0;
    const int64_t purse = PlayerInfoScript::Resources().SoftCurrency();
    Write(m_CurrencyBalanceAmountLbl, Format(purse < cost ? "<color=@short>{0}</color>" : "{0}", shortened(purse)));
    Write(m_CurrencyRequireAmountLbl, m_selected && cost < 1 ? ZQXLocalization::Get("!!R37_FREE") : shortened(cost));
    Write(m_ButtonSetLbl, ZQXLocalization::Get(m_selected && Mentored()->GetMentor() ? "!!R48_REPLACE_BUTTON" : "!!BUTTON_DEFENSE_SET"));
    m_ButtonSet->SetInteractable(bool(m_selected));
    const bool canPay = m_selected && purse >= cost;
    m_ButtonSetImg->SetSprite(!canPay                   ? m_GreyBackgroundSprite
                              : Mentored()->GetMentor() ? m_YellowBackgroundSprite
                                                        : m_BlueBackgroundSprite);
    m_CurrencyRequireImg->SetMaterial(canPay ? nullptr : PaleLook());
}
void ChangeMentorScreen_R49::OnClickTooltip()
{
    UIToolTipController::Instance()->Show(m_TooltipParent, {}, ZQXLocalization::Get("!!R49_CHANGE_MENTOR_TOOLTIP"));
}

// ---- Setting the mentor

void ChangeMentorScreen_R49::OnClickSetMentor()
{
    if (!m_selected) return;
    if (m_selected->wrestler->AvailableESSlot() < 1)
        return BreakTrainerController_R45::ShowBreakTrainerPopup(
            m_selected->wrestler, Mentored(), /*selectToRemove=*/true, Bind(this, &ChangeMentorScreen_R49::OnContractBroken));
    Ask(LKPlayerData::DisableWarningType::SetMentor, {"!!R49_MENTOR_SET_TITLE", "!!R49_MENTOR_SET_CONFIRM"},
        Bind(this, &ChangeMentorScreen_R49::Confirm));
}
void ChangeMentorScreen_R49::OnContractBroken()
{
    Reload();
    if (m_selected && m_selected->wrestler->AvailableESSlot() > 0) Confirm();
    else Select(nullptr, nullptr);
}

void ChangeMentorScreen_R49::Confirm()
{
    if (m_selected)
        EntourageChange::Pay(Mentored()->GetCostToSetNewTrainer(m_selected->wrestler), Bind(this, &ChangeMentorScreen_R49::Send));
}
void ChangeMentorScreen_R49::Send()
{
    if (!m_selected) return;
    EntourageChange::Send(Mentored(), EntourageChange::kMentorPlace, m_selected->wrestler,
        Bind(this, [](ChangeMentorScreen_R49& self, bool success) { self.StartRoutine(self.ShowChange(success)); }));
}
Routine ChangeMentorScreen_R49::ShowChange(bool success)
{
    if (success) {
        const InputLock::Hold lock;
        if (m_panel) m_panel->PlayEquipVFX();
        co_await Seconds(0.7);
    }
    m_selected = nullptr;
    Reload();
}
