#include "superstars/mentors/PrematchMentors.h"

#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/LineUp.h"
#include "core/InputLock.h"
#include "engine/system/Clock.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"
#include "superstars/mentors/MentorDontShowAgainPopup_R49.h"
#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"
#include "superstars/mentors/UnlockMentorManager.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Popup = MentorDontShowAgainPopup_R49;

DESCRIBE(PrematchMentors) { FIELDS(slots, row) }

// Line-ups change behind the screen: in the roster, by healing, by an evolution.
void PrematchMentors::OnFrame()
{
    if (Clock::Game() < m_nextLook) return;
    m_nextLook = Clock::Game() + 1;
    ShowMentors();
}

void PrematchMentors::ShowMentors()
{
    const LineUp::Team team = LineUp::Player();
    bool isAny = false;
    for (int place = 0; place < slots.Count(); ++place) {
        const Ref<MentorSlotPrematchScreen_R49>& slot = slots[place];
        const Ptr<WrestlerItem> superstar = place < team.Count() ? team[place] : nullptr;
        slot->baseWrestlerItem = superstar;
        slot->UpdateUI(superstar, team);
        const bool isShown = slot->m_HasBonusSection->IsActiveItself() || slot->m_NoBonusSection->IsActiveItself();
        Switch(slot, isShown);
        isAny |= isShown;
    }
    Switch(row, isAny);
    TellNews(GetComponentAbove<UIScreen>(), team);
}

void PrematchMentors::TellNews(const Ref<UIScreen>& screen, const List<Ptr<WrestlerItem>>& team)
{
    const bool isNews = team.Any([](const Ptr<WrestlerItem>& superstar) { return superstar && superstar->IsUnlockedMentorFeature(); });
    if (!isNews || !UnlockMentorManager::IsFirstTimeUnlockMentor() || !UIManager::Instance()->IsIdle()) return;
    // Not over a question that "Fight" has brought, whose answer would then close this instead, nor when the battle is on its way.
    if (InputLock::IsLocked() || UIManager::Instance()->TopScreen() != screen) return;
    UnlockMentorManager::SetFirstTimeUnlockMentor(false);
    UIManager::Instance()->QueuePush("frontEnd_Entourage_Welcome_Mentor");
}

void PrematchMentors::AskIfMissing(Callback<> next)
{
    static constexpr auto kWarning = LKPlayerData::DisableWarningType::StartBattleWithoutMentorBuff;
    const bool isMissing = slots.Any([](const Ref<MentorSlotPrematchScreen_R49>& slot) { return slot->IsShowingMentorWarning(); });
    if (!isMissing || PlayerInfoScript::Player().DisableWarnings[size_t(kWarning)]) return next();
    Popup::Show(kWarning, {.left = {"!!R39_BUTTON_EQUIP", Popup::ButtonColor::Orange, &ChangeMentorScreen_R49::Show},
                              .right = {"!!CONTINUE", Popup::ButtonColor::Green, std::move(next)},
                              .actionToggle = [](bool isOff) { PlayerInfoScript::Player().DisableWarnings[size_t(kWarning)] = isOff; }});
}
