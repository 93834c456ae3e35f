#include "gacha/results/RewardGridScreen.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerRequests.h"
#include "core/EngineExtensions.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "items/RewardEntry.h"
#include "net/TFServerOp.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"

DESCRIBE(RewardGridScreen)
{
    FIELDS(TileGrid, GachaBoxName)
    BUTTONS(OnClickRosterButton, OnClickLootButton)
}

// ---- Filling it

Routine RewardGridScreen::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->KeyExists("rewards")) {
        Populate(info->Get<List<Ptr<RewardEntry>>>("rewards"), info->TryGet<List<RewardItem>>("rewardItems"));
        Write(GachaBoxName, GetTitle(*info));
    }
    return UIScreen::PushRoutine(std::move(info));
}

void RewardGridScreen::Populate(const List<Ptr<RewardEntry>>& entries, const List<RewardItem>& items)
{
    ClearGachaResult();
    for (const RewardItem& item : items)
        if (item.MainRewardEntry && item.ExtraRewardEntry) AddPair(item);
    for (const RewardItem& item : items) {
        if (!item.MainRewardEntry || item.ExtraRewardEntry) continue;
        if (item.IsDuplicatedMainRewardEntry) item.MainRewardEntry->ItemRewarded->PosterUsage = PosterUsageType::TP;
        AddTile(item.MainRewardEntry);
    }
    if (items.empty())
        for (const Ptr<RewardEntry>& entry : entries) AddTile(entry);
    RefreshSuperstars();
}

Ref<RewardContainer> RewardGridScreen::AddTile(const Ptr<RewardEntry>& entry)
{
    const Ref<RewardContainer> tile = MakeTile(entry);
    EngineExtensions::ChangeLayer(tile->GetObject(), TileGrid->GetLayer());
    mTileScripts.Add(tile);
    return tile;
}

void RewardGridScreen::AddPair(const RewardItem& item)
{
    constexpr float kNearer = -6;
    const Ref<RewardContainer> superstar = AddTile(item.MainRewardEntry), extra = AddTile(item.ExtraRewardEntry);
    const Ref<SkinTileScript> skin = extra->GetComponentBelow<SkinTileScript>();
    if (!skin) return;
    extra->TileSpawnPoint->SetLocalPosition({kNearer, 0, 0});
    skin->ShowBackgroundAndPlusIconWhenGrouping();
    if (const Ref<PosterTileScript> poster = superstar->GetComponentBelow<PosterTileScript>()) poster->ShowBackgroundFrame();
}

// ---- Posters change superstars and training points, of which the reply has told nothing

void RewardGridScreen::RefreshSuperstars()
{
    DataRefreshDone = !mTileScripts.Any([](const auto& tile) { return tile->Entry->ItemRewarded && tile->Entry->ItemRewarded->Poster; });
    if (DataRefreshDone) return;
    Multiplayer::GetWrestlers(Bind(this, &RewardGridScreen::WrestlerUpdated))->AlsoIfLost()->Execute();
}

void RewardGridScreen::WrestlerUpdated(bool success, const Value&)
{
    if (!success || !TutorialController::IsFTUEComplete()) return PosterUpdated(false);
    Multiplayer::GetAllColorTP(Bind(this, [](RewardGridScreen& self, bool success, const Value&) { self.PosterUpdated(success); }))
        ->AlsoIfLost()
        ->Execute();
}

// ---- Leaving it

void RewardGridScreen::ClearGachaResult()
{
    Empty(TileGrid);
    mTileScripts.clear();
}

void RewardGridScreen::MenuHideFunc()
{
    if (GachaSequenceLoader::HasInstance()) GachaSequenceLoader::Instance()->GachaMode = GachaModeEnum::None;
    ClearGachaResult();
}

void RewardGridScreen::OnClickRosterButton()
{
    if (BottomMenuController::Instance()->OnClickButton(MenuType::Roster)) MenuHideFunc();
}

void RewardGridScreen::OnClickLootButton()
{
    MenuHideFunc();
    CloseScreen();
}

void RewardGridScreen::OnSoldOrRecruited(bool isSold, bool isRecruited)
{
    const Ref<RewardContainer> chosen = std::exchange(SelectedTile, nullptr);
    if (!chosen) return;
    chosen->IsSold = isSold;
    chosen->IsRecruited = isRecruited;
    for (const Ref<RewardContainer>& tile : mTileScripts) tile->RefreshOverlay();
}
