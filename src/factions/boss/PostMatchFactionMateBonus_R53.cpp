#include "factions/boss/PostMatchFactionMateBonus_R53.h"

#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchOneTimeReward_R46.h"
#include "battle/session/LKGame_R50.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "items/RewardEntry.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchFactionMateBonus_R53)
{
    FIELDS(tweenShow, tweenHide, panel)
    OPTIONAL_FIELDS(pauseAfterIntro, pauseBeforeOutro)
}
DESCRIBE(PostMatchFactionMateBonusItem_R53) { FIELDS(titleVal, subtitleText, reward, teammates) }

bool PostMatchFactionMateBonus_R53::HasBonus() const { return m_controller && !m_controller->FactionBoss_Bonus.empty(); }

Ptr<PostMatchRevealCommand> PostMatchFactionMateBonus_R53::Create(PostMatchController_r16& controller)
{
    m_controller = &controller;
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(When(Bind(this, &PostMatchFactionMateBonus_R53::HasBonus),
        InOrder({Act(Bind(this, [](PostMatchFactionMateBonus_R53& self) { self.panel->SetData(*self.m_controller); })), Play(tweenShow),
            Wait(pauseAfterIntro), Wait(pauseBeforeOutro), Play(tweenHide)})));
    return reveal;
}

void PostMatchFactionMateBonusItem_R53::SetData(const PostMatchController_r16& controller)
{
    Write(titleVal, ToUpper(ZQXLocalization::Get("!!R53_FACTION_MATE_BONUS")));
    Write(subtitleText, ZQXLocalization::Get("!!R53_FACTION_MATE_BONUS_SUBTITLE"));
    const Ptr<RewardEntry> first = controller.FactionBoss_Bonus.empty() ? nullptr : controller.FactionBoss_Bonus.front();
    const bool isThere = first && first->ItemRewarded;
    Switch(reward, isThere);
    if (isThere) reward->Populate(first->ItemRewarded->GetItemTexturePath(), first->Amount);
    ShowMates();
}

void PostMatchFactionMateBonusItem_R53::ShowMates()
{
    size_t next = 0;
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    if (battle && battle->fbRoomData)
        for (const auto& [id, player] : battle->fbRoomData->slotsData) {
            if (!player || FBLobbyManager_R53::Instance()->IsPlayerSlot(player) || next >= teammates.size()) continue;
            if (!WrestlerDataManager::Instance().GetData(player->ssID, /*allowNull=*/true)) continue; // that this game doesn't know
            Switch(teammates[next], true);
            teammates[next++]->Populate(*player);
        }
    for (; next < teammates.size(); ++next) Switch(teammates[next], false);
}
