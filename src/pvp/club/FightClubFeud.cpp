// FightClubController: the line-up of a member in a feud.
#include "pvp/club/FightClubController.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudModalsScript.h"
#include "factions/feud/FeudLineUpPanel.h"
#include "factions/feud/FeudWays.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"

static bool IsInTeam(const Ptr<FactionFeudMatchup>& team) { return team && team->GetMemberByID(PlayerInfoScript::Player().ID); }

// Only the player's own can be changed, and only before he has joined a team.
static bool CanChange(const FactionFeudMember& member)
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    return member.ID == PlayerInfoScript::Player().ID && !IsInTeam(feuds.curAllianceMatchup) && !IsInTeam(feuds.curPendingMatchup);
}

static FBQOLManager_R55::Benefits MorePoints()
{
    return FBQOLManager_R55::Instance().GetDataBoostQOlByType(FactionBenefitBoost::FactionFeudMorePoint);
}

void FightClubController::SetUpFeud(const ScreenInfo& info)
{
    cardMember = info.Get<Ptr<FactionFeudMember>>("FactionFeudMember");
    const bool isOwn = cardMember->ID == PlayerInfoScript::Player().ID;
    cssTourData = currentFactionFeud->GetCSSTourData();
    theme = FightCardTheme::Of(*currentFactionFeud);
    cardTitleString = isOwn ? ZQXLocalization::Get("!!FF_YOUR_LINEUP") : cardMember->name;
    Switch(objQoLIcon, !MorePoints().empty());
    lineup = CardLineUp(currentFactionFeud->slots);
    lineup.superstars = cardMember->wrestlers;
    lineup.superstars.resize(size_t(lineup.Count()));
    isWrestlerInteractive = CanChange(*cardMember);
    isViewOnly = !isWrestlerInteractive;
    if (const Ref<FeudLineUpPanel> panel = GetObject().GetComponentBelow<FeudLineUpPanel>(Inactive::Include))
        panel->Show(*cardMember, info.TryGet<int64_t>("FactionFeudMemberWarScore"));
}

void FightClubController::OnFeudShown()
{
    const Ref<TutorialController>& teacher = TutorialController::Instance();
    if (teacher && !TutorialController::IsTeaching() && !teacher->IsBlockComplete("FactionR23_Arena"))
        teacher->CompleteBlock("FactionR23_Arena");
    if (const Ref<FactionFeudController> feud = FindOnStack<FactionFeudController>()) feud->CheckToDisplayRulePopup();
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (!isWrestlerInteractive || !FactionFeudModalsScript::HasSeenRulesOf(currentFactionFeud->ID)) return; // another time
    if (feuds.curState() == FactionFeudManager::Upcoming) feuds.StartFactionFeudPrepLineupTutorial();
    else if (feuds.curState() == FactionFeudManager::Active) feuds.StartFactionFeudOpenLineupTutorial();
}

void FightClubController::OnclickToolTipQoL() { FBQOLManager_R55::ShowToolTipQoL(objQoLIcon, MorePoints()); }

// The feud's screen below closes this one when the feud has moved on.
void FightClubController::RedrawFactionFeudData()
{
    if (!cardMember) return;
    isWrestlerInteractive = CanChange(*cardMember);
    isViewOnly = !isWrestlerInteractive;
    ShowButtons();
    UpdateSaveButtonStatus();
}

void FightClubController::UpdateSaveButtonStatus()
{
    if (const Ref<FeudLineUpPanel> panel = GetObject().GetComponentBelow<FeudLineUpPanel>(Inactive::Include))
        panel->ShowButtons(isWrestlerInteractive, lineup.GetFilledCount() > 0);
}

void FightClubController::OnClickSave()
{
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (!UIManager::enableFF) return FeudWays::TellOfMaintenance();
    const Ptr<FactionFeudMember>& own = feuds.curPlayerRoster;
    if (!own || !isWrestlerInteractive || lineup.GetFilledCount() < 1) return;
    const auto before = std::pair(own->wrestlers, own->wrestlerIds);
    own->wrestlers = lineup.superstars;
    own->wrestlerIds = lineup.GetIds();
    own->RefreshTotalTalent();
    PlayerInfoScript::Instance()->SaveLK();
    feuds.SavePlayerRoster(Bind(this, [own = own, before](FightClubController& self, bool isSaved) {
        if (isSaved) {
            self.changesMade = false;
            return self.Back();
        }
        std::tie(own->wrestlers, own->wrestlerIds) = before; // he would fight with it; here he can try again
        own->RefreshTotalTalent();
    }));
}

void FightClubController::OnClickFeudHelp() { FeudWays::ShowRules(); }
