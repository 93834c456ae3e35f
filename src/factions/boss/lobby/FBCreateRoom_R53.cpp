#include "factions/boss/lobby/FBCreateRoom_R53.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossBoostTiles.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/BossStyleLevels.h"
#include "factions/boss/FBLineupBossInfoController_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBSelectWrestler_R53.h"
#include "factions/boss/PlayerBoostData.h"
#include "factions/boss/ResetBossDiffDefeated_R55.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FBCreateRoomAttributeTile_R53) { FIELDS(tile, disableInCreateRoom, unlockBattleAttributesAC) }

DESCRIBE(FBCreateRoom_R53)
{
    FIELDS(bossInfo, m_BossDiffValue_txt, m_MinusGrayOut_go, m_PlusGrayOut_go, battleAttributeTiles, highestLevels, rewards, createButton,
        showAudioClip)
    BUTTONS(OnClickCancel, OnClickCreate)
    OPERATIONS(OnChangeBossDiff)
}

void FBCreateRoomAttributeTile_R53::PopulateInCreateRoom(const std::string& attributeId, bool isNewlyUnlocked)
{
    const Ptr<PlayerBoostData> row = attributeId.empty() ? nullptr : PlayerBoostDataManager::Instance().GetData(attributeId);
    Switch(tile, bool(row));
    Switch(disableInCreateRoom, !row);
    if (!row) return;
    tile->Populate(*row);
    if (isNewlyUnlocked) PlayTween(unlockBattleAttributesAC);
}

// ---- The form

void FBCreateRoom_R53::Show()
{
    PlaySound(showAudioClip);
    const Ptr<BossItem> hardest = BossEventManager::Instance()->GetHighestLevelBoss();
    const int beaten = FBLobbyManager_R53::Instance()->GetHighestBossDiffDefeated();
    highestBossDiff = selectedBossDiff = std::max(std::min(hardest ? hardest->Form->Diff : 1, beaten + 1), 1);
    highestLevels->Show();
    ShowLevel();
    using Reset = FBLobbyManager_R53::ResetBossDiffDefeteadWarning;
    Reset::ShowOnce(Reset::Location::CreateRoom);
}

void FBCreateRoom_R53::OnChangeBossDiff(int delta)
{
    const int level = selectedBossDiff + delta;
    if (level < 1 || level > highestBossDiff) return;
    selectedBossDiff = level;
    ShowLevel();
}

void FBCreateRoom_R53::ShowLevel()
{
    m_BossDiffValue_txt->SetText(Grouped(selectedBossDiff));
    Switch(m_MinusGrayOut_go, selectedBossDiff == 1);
    Switch(m_PlusGrayOut_go, selectedBossDiff == highestBossDiff);
    const Ptr<BossItem> boss = FBLobbyManager_R53::GetBossItem(selectedBossDiff);
    createButton->SetInteractable(bool(boss)); // no room without one
    if (!boss) return;
    bossInfo->Populate(boss);
    rewards->Show(*boss);
    ShowUnlockBattleAttributes(*boss);
}

void FBCreateRoom_R53::ShowUnlockBattleAttributes(const BossItem& boss)
{
    const Ptr<BossItem> easier = FBLobbyManager_R53::GetBossItem(selectedBossDiff - 1);
    const bool isNewLevel = selectedBossDiff > FBLobbyManager_R53::Instance()->GetHighestBossDiffDefeated();
    const List<std::string>& attributes = boss.Form->Attributes;
    for (size_t place = 0; place < battleAttributeTiles.size(); ++place) {
        const std::string id = place < attributes.size() ? attributes[place] : "";
        battleAttributeTiles[place]->PopulateInCreateRoom(id, isNewLevel && !(easier && easier->Form->Attributes.Contains(id)));
    }
}

void FBCreateRoom_R53::OnClickCancel() { lobbyUI->ShowFindRoomPart(); }
void FBCreateRoom_R53::OnClickCreate() { FBSelectWrestler_R53::Open(SelectWrestlerFrom::FBCreateRoom); }
void FBCreateRoom_R53::WrestlerSelectCallback(const Ptr<WrestlerItem>& superstar)
{
    if (superstar) FBLobbyManager_R53::Instance()->CreateRoom(selectedBossDiff, superstar);
}
