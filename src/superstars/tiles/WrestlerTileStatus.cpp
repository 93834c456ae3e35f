// WrestlerTileScript: whether the superstar is injured, healing or locked.
#include "superstars/tiles/WrestlerTileScript.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "campaign/QuestLoadoutData.h"
#include "core/FactionR23Util.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/chat/FactionChatPopupController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include <cmath>

using Mode = WrestlerTileMode;
using Status = WrestlerDisplayStatus;

// ---- How the superstar is

Status WrestlerTileScript::FindHealthStatus() const
{
    // Injury is asked first because it outranks missing health: an injured superstar below full HP
    // is Injured, not Healing.
    if (Wrestler->IsInjured()) return Status::Injured;
    return Wrestler->CurrentHP < Wrestler->HP() ? Status::Healing : Status::Normal;
}

// The first rule that fits wins, so the order is the priority: modes that ignore health, then the
// fight card, then the feud opponent, then plain health. Wrestler must be set.
Status WrestlerTileScript::FindStatus() const
{
    if (IsMode({Mode::MapPortrait, Mode::TrainerBuild, Mode::TrainerSelect})) return Status::Normal;
    // SetLockStatus sets mIgnoreFightCardStatus. From then on a superstar in a fight card falls
    // through to the health rules.
    if (Wrestler->InFightCard && !mIgnoreFightCardStatus) return Status::InFightCard;
    // In this mode an opponent with no health left counts as injured, even if IsInjured says
    // otherwise.
    if (TileMode == Mode::FeudOppSelect && (Wrestler->IsInjured() || Wrestler->CurrentHP <= 0)) return Status::FeudOppInjured;
    return FindHealthStatus();
}

// Finds the status afresh and acts only on a change. The two update methods below call it at each
// run, so the tile's objects are not switched again while nothing has happened.
void WrestlerTileScript::UpdateWrestlerStatus()
{
    // The old status is kept for comparison and the member becomes Normal at once, so an empty
    // tile or a defence selection leaves it Normal when the method returns early.
    const Status before = std::exchange(mWrestlerStatus, Status::Normal);
    const Ref<RosterInventoryController> roster = OpenRoster();
    // Health does not count in a defence.
    const bool choosesDefence = roster && roster->mMode == RosterInventoryController::MenuMode::PVP_DefenseSelect;
    if (!Wrestler || choosesDefence) return;

    mWrestlerStatus = FindStatus();
    if (mWrestlerStatus == before) return;
    // Runs for a change from Injured to any other status, before the chat is refreshed below, so
    // that the request is already gone by then.
    if (before == Status::Injured) ForgetHealRequest();
    // A tile in the faction chat that stops being injured does not redraw itself; the chat screen,
    // if there is one, updates its help instead. All other changes go to the tile's own display.
    if (before != Status::Injured || TileMode != Mode::FactionChatHealRequested) return UpdateWrestlerStatusDisplay();

    const Ref<UIManager>& screens = UIManager::Instance();
    if (const Ref<FactionChatPopupController> chat = screens ? screens->TryGetScreen<FactionChatPopupController>() : nullptr)
        chat->UpdateWrestlerHelp();
}

// One who has recovered needs no more help from the faction.
void WrestlerTileScript::ForgetHealRequest()
{
    // Both collections are keyed by the original ID, so the request has to leave both under the
    // same key.
    const std::string id = Wrestler->GetOriginalWrestlerID();
    PlayerInfoScript::Player().HealRequestedSSData.Remove(id);
    PlayerInfoScript::Player().HealRequestedSS.Remove(id);
}

void WrestlerTileScript::UpdateWrestlerStatusDisplay()
{
    // All status objects go off first, so at most one of them is on afterwards.
    SetWrestlerStatusGroup(false);
    // The status number is the index into mWrestlerStatusGroup, so the order of that list must
    // follow the enum. A status beyond its end simply has no object.
    const size_t place = size_t(mWrestlerStatus);
    if (TileMode != Mode::Strap && place < mWrestlerStatusGroup.size()) Switch(mWrestlerStatusGroup[place], true);
    Switch(injuredNoticeObject, mWrestlerStatus == Status::FeudOppInjured);

    switch (mWrestlerStatus) {
    case Status::Injured: // nobody recovers in a feud or a fight card
        Switch(mTimeToRecover, Wrestler && !Wrestler->InFactionFeud && !Wrestler->InFightCard);
        break;
    case Status::Empty:
    case Status::AddInventory: SetWrestlerPortraitDefault(); break;
    case Status::InFightCard:
    case Status::InDefence:
        Switch(WhyLockedIcon, true);
        // WhyLockedSprites holds the fight card picture at 0 and the defence picture at 1.
        if (WhyLockedIcon) WhyLockedIcon->SetSprite(WhyLockedSprites[mWrestlerStatus == Status::InFightCard ? 0 : 1]);
        break;
    case Status::FeudOppInjured:
        if (WrestlerPortrait) WrestlerPortrait->SetColor({0.9f, 0, 0, 1});
        break;
    case Status::InFactionBossMode: Switch(WhyLockedIcon, false); break;
    default: break;
    }
}

void WrestlerTileScript::SetWrestlerStatusGroup(bool shown)
{
    for (const Ref<SceneObject>& status : mWrestlerStatusGroup) Switch(status, shown);
}

// ---- Once a second, while it recovers

void WrestlerTileScript::UpdateHealingStatus()
{
    const bool isOpponent = TileMode == Mode::FeudOppSelect;
    // A feud opponent shows the stored CurrentHP, while others ask GetCurrentHP. The boost call
    // below then adjusts both numbers in place.
    int current = isOpponent ? Wrestler->CurrentHP : Wrestler->GetCurrentHP();
    int maximum = Wrestler->HP();
    if (BoostController::HasInstance())
        BoostController::Instance()->GetWrestlerHealthWithTrainerBuffR15(*Wrestler, current, maximum, isOpponent);
    if (TileMode == Mode::PreMatchSelectOpponent && !Wrestler->InFactionFeud) {
        const float factor = QuestLoadoutData::FactorOf(*Wrestler, PlayerInfoScript::State().CurrentActiveQuest, WrestlerStat::HP);
        // Both numbers take the same factor and are rounded up: a factor of 1.5 turns 101 into
        // 152. Rounding up also keeps a small positive health from showing as 0.
        for (int* health : {&current, &maximum}) *health = ToInt(std::ceil(factor * float(*health)));
    }

    Write(mHealth, Format("{0}/{1}", Grouped(current), Grouped(maximum)));
    // The division is done in float, so 450 of 600 fills 0.75 of the bar. A maximum of 0 gives an
    // empty bar instead of a division by zero.
    if (mHealthBar) mHealthBar->SetFillAmount(maximum > 0 ? float(current) / float(maximum) : 0);
    // The status is judged by the superstar's own HP values, not by the boosted numbers written
    // above.
    UpdateWrestlerStatus();
}

void WrestlerTileScript::UpdateInjuredStatus()
{
    const int64_t seconds = Wrestler->GetTimeUntilRecoveryFromInjury();
    if (TileMode == Mode::FactionChatHealRequested)
        Write(mTimeToRecover,
            ZQXLocalization::Get("!!HEADOFFICE_LOCKBOX_COOLDOWN_END") + "\n" + FactionR23Util::BuildSeasonDaysString(seconds));
    else Write(mTimeToRecover, PlayerInfoScript::BuildTimerString(seconds));
    // Asking again after each countdown step is what lets the tile notice that the injury has
    // ended.
    UpdateWrestlerStatus();
}

// ---- Locks

void WrestlerTileScript::SetLockStatus(bool locked)
{
    // PickForCampaign and PickForVersus read mLocked to refuse a tap.
    mLocked = locked;
    Switch(LockedGroup, locked);
    Switch(LockIcon, locked);
    Switch(WhyLockedIcon, false);
    // Only unlocking a tile whose status is InFightCard goes further, to show its health in place
    // of the fight card.
    if (locked || mWrestlerStatus != Status::InFightCard) return;

    // Where it may be chosen in spite of its fight card, its health is what counts.
    mIgnoreFightCardStatus = true;
    const Status health = FindHealthStatus();
    // At full health nothing is redrawn here. The flag is set by now, so the next
    // UpdateWrestlerStatus finds the change from InFightCard and redraws.
    if (health == Status::Normal) return;
    mWrestlerStatus = health;
    UpdateWrestlerStatusDisplay();
}

// The group and the two icons go opposite ways, so the tile can be darkened without looking
// locked. mLocked is not touched, so taps are accepted or refused as before.
void WrestlerTileScript::SetDarkenedFilter(bool darkened)
{
    Switch(LockedGroup, darkened);
    Switch(LockIcon, !darkened);
    Switch(WhyLockedIcon, !darkened);
}
