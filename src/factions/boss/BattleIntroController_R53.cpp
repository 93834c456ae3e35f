#include "factions/boss/BattleIntroController_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(BattleIntroController_R53)
{
    FIELDS(PlayerBG, PlayerPortrait, PlayerName, BossPortrait, BossName, LoadingBar_FG, root)
    OPTIONAL_FIELDS(PlayerSubName)
}

void BattleIntroController_R53::OnFirstFrame()
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    if (BattleConnectionManager_R50::IsBossBattleMode() && lobby && lobby->GetStartedRoomData()) Populate();
    else DestroySoon(GetObject());
}

void BattleIntroController_R53::Show()
{
    root->SetAlpha(1);
    StartRoutine(Run());
}

// However slow the others are, and however fast: nobody fights behind it.
Routine BattleIntroController_R53::Run()
{
    constexpr float kLongest = 9, kFade = 0.5f; // s
    Tween::Fill(LoadingBar_FG, 1, kLongest);
    const double end = Clock::Real() + kLongest;
    co_await Until([end] { return Clock::Real() > end || BattleConnectionManager_R50::Instance()->IsBattleRunning(); });
    co_await Tween::Alpha(root, 0, kFade);
    DestroySoon(GetObject());
}

static void ShowPortrait(const Ptr<SkinVisualData>& look, const Ref<Image>& image)
{
    if (look) ZQXResourceManager::LoadOnDemandLooseTextureToImage(look->PortraitTextureBig(), image);
}

// In the colour of his first move
static void ShowTitle(const Ptr<WrestlerData>& row, const Ref<Text>& text)
{
    text->SetText(row->Title());
    WrestlerItem superstar(row, 0);
    if (superstar.InnateCards.empty()) superstar.PopulateInnateCards();
    const Ptr<AbilityData> first = superstar.InnateCards.empty() ? nullptr : superstar.InnateCards[0]->Form;
    if (first) text->SetColor(first->GetGemColorForText());
}

void BattleIntroController_R53::Populate()
{
    const Ptr<FBRoomData_R53> room = FBLobbyManager_R53::Instance()->GetStartedRoomData();
    size_t place = 0;
    for (const auto& [id, slot] : room->slotsData) {
        const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(slot->ssID);
        if (!row || place >= PlayerBG.size()) continue;
        Switch(PlayerBG[place], true);
        ShowPortrait(row->SSGroup()->GetSkinVisualData(slot->equippedSkinVisualID), PlayerPortrait[place]);
        PlayerName[place]->SetText(row->Name());
        if (place < PlayerSubName.size()) ShowTitle(row, PlayerSubName[place]);
        ++place;
    }
    for (; place < PlayerBG.size(); ++place) Switch(PlayerBG[place], false);
    const Ptr<WrestlerItem> boss = room->bossItem ? room->bossItem->BaseWrestlerItem() : nullptr;
    if (!boss) return;
    ShowPortrait(boss->EquipedSkinVisual ? boss->EquipedSkinVisual : boss->Form->SSGroup()->GetSkinVisualData(""), BossPortrait);
    BossName->SetText(boss->Form->Name());
}
