#include "gacha/GrabbagResultController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerRequests.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "gacha/GrabbagContainerTileScript.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "items/RewardEntry.h"
#include "net/TFServerOp.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(GrabbagResultController)
{
    TEMPLATE("Prefabs/frontEnd_grabbag_summary");
    FIELDS(TileGrid, GachaContainerPrefab, GachaBoxName)
    BUTTONS(OnClickRosterButton, OnClickLootButton)
}

Routine GrabbagResultController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->KeyExists("rewards"))
        Populate(info->Get<List<Ptr<RewardEntry>>>("rewards"), info->TryGet<List<RewardItem>>("rewardItems"));
    co_await UIScreen::PushRoutine(info);
}

void GrabbagResultController::Populate(const List<Ptr<RewardEntry>>& entries, const List<RewardItem>& items)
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
    Write(GachaBoxName, ZQXLocalization::Get("!!R26_GRAB_BAG_SUMMARY"));

    // Posters change superstars and training points, of which the reply has told nothing.
    DataRefreshDone = !mTileScripts.Any([](const auto& tile) { return tile->Entry->ItemRewarded && tile->Entry->ItemRewarded->Poster; });
    if (DataRefreshDone) return;
    Multiplayer::GetWrestlers(Bind(this, &GrabbagResultController::WrestlerUpdated))
        ->IfLost(Bind(this, &GrabbagResultController::PosterUpdated))
        ->Execute();
}

void GrabbagResultController::WrestlerUpdated(bool success, const Value&)
{
    if (!success || !TutorialController::IsFTUEComplete()) return PosterUpdated(false);
    Multiplayer::GetAllColorTP(Bind(this, [](GrabbagResultController& self, bool success, const Value&) { self.PosterUpdated(success); }))
        ->IfLost(Bind(this, &GrabbagResultController::PosterUpdated))
        ->Execute();
}

GrabbagContainerTileScript& GrabbagResultController::AddTile(const Ptr<RewardEntry>& entry)
{
    const Ref<GrabbagContainerTileScript> tile = Instantiate(GachaContainerPrefab, TileGrid);
    EngineExtensions::ChangeLayer(tile->GetObject(), TileGrid->GetLayer());
    tile->Populate(entry, PosterTileMode::PosterReveal);
    tile->RevealContent(false);
    mTileScripts.Add(tile);
    return *tile;
}

void GrabbagResultController::AddPair(const RewardItem& item)
{
    const GrabbagContainerTileScript& superstar = AddTile(item.MainRewardEntry);
    GrabbagContainerTileScript& extra = AddTile(item.ExtraRewardEntry);
    const Ref<SkinTileScript> skin = extra.GetComponentBelow<SkinTileScript>();
    if (!skin) return;
    extra.SetTileSpawnPointPosition();
    skin->ShowBackgroundAndPlusIconWhenGrouping();
    if (const Ref<PosterTileScript> poster = superstar.GetComponentBelow<PosterTileScript>()) poster->ShowBackgroundFrame();
}

void GrabbagResultController::ClearGachaResult()
{
    Empty(TileGrid);
    mTileScripts.clear();
}

void GrabbagResultController::MenuHideFunc()
{
    if (GachaSequenceLoader::HasInstance()) GachaSequenceLoader::Instance()->GachaMode = GachaModeEnum::None;
    ClearGachaResult();
}

void GrabbagResultController::OnClickRosterButton()
{
    if (BottomMenuController::Instance()->OnClickButton(MenuType::Roster)) MenuHideFunc();
}

void GrabbagResultController::OnClickLootButton()
{
    MenuHideFunc();
    CloseScreen();
}

void GrabbagResultController::OnSoldOrRecruited(bool isSold, bool isRecruited)
{
    const Ref<GrabbagContainerTileScript> tile = std::exchange(SelectedTile, nullptr);
    if (!tile) return;
    tile->IsSold = isSold;
    tile->IsRecruited = isRecruited;
}
