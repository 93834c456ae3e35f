#include "gacha/results/GachaBonusItemsController.h"

#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "gacha/opening/GachaContainerTileScript_r21.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "items/RewardEntry.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GachaBonusItemsController)
{
    TEMPLATE("Prefabs/frontEnd_gacha_bonus_items");
    FIELDS(DisplayRuleList, containerPrefab, rowPrefab, placeHolderPrefab, bonusItemContainer, moreItemsContainer, claimButton, skipButton)
    OPTIONAL_FIELDS(tileGrid, claimShowTween, skipShowTween, skipHideTween)
    BUTTONS(OnClickSkip, OnClickClaim)
}

static constexpr int kManyItems = 10; // from so many on they stand in a list
static constexpr float kContainerScale = 2.5f;

BonusItemPosition::BonusItemPosition(const Ref<SceneObject>& placeHolder, std::string_view cell) : PlaceHolder(placeHolder)
{
    TryParseNumber(Trim(cell.substr(0, cell.find(':'))), ScaleRatio);
    if (const size_t colon = cell.rfind(':'); colon != cell.npos) Align = Parse(Trim(cell.substr(colon + 1)), BonusItemAlign::CENTER);
}

// ---- Coming

Routine GachaBonusItemsController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->KeyExists("rewards")) Populate(info->Get<List<Ptr<RewardEntry>>>("rewards"));
    return UIScreen::PushRoutine(std::move(info));
}

void GachaBonusItemsController::Populate(const List<Ptr<RewardEntry>>& rewards)
{
    mRewardEntries = rewards;
    ClearGachaResult();
    Reset();
    isSkip = false;
    AllPlacePositions = GenerateBonusItemsDisplayMap(rewards.Count());
    for (int i = 0; i < rewards.Count(); ++i) {
        const bool hasPlace = rewards.Count() < kManyItems && i < AllPlacePositions.Count();
        const Ref<SceneObject> tile =
            Instantiate(containerPrefab, hasPlace ? AllPlacePositions[size_t(i)].PlaceHolder : moreItemsContainer);
        if (tileGrid) EngineExtensions::ChangeLayer(*tile, tileGrid->GetLayer());
        tile->GetTransform().SetLocalScale({kContainerScale, kContainerScale, kContainerScale});
        const Ref<GachaContainerTileScript_r21> card = tile->GetComponent<GachaContainerTileScript_r21>();
        card->Populate(rewards[size_t(i)], PosterTileMode::PosterReveal, /*showStars=*/false);
        mTileScripts.Add(card);
    }
    Switch(claimButton, false);
    m_opening.Stop();
    m_opening = StartRoutine(OpenOneByOne());
    PlayTween(skipShowTween);
}

void GachaBonusItemsController::Reset()
{
    for (const Ref<SceneObject>& child : bonusItemContainer->Children())
        if (child->GetName() != "LayoutPrefabItem") DestroySoon(*child);
}

List<BonusItemPosition> GachaBonusItemsController::GenerateBonusItemsDisplayMap(int count)
{
    List<BonusItemPosition> places;
    const int rules = DisplayRuleList.Count();
    if (rules == 0) return places;
    const std::string& rule = DisplayRuleList[size_t(count > 0 && count < rules ? count - 1 : rules - 1)];
    for (const std::string& line : Split(rule, '\n')) {
        const Ref<SceneObject> row = Instantiate(rowPrefab, bonusItemContainer);
        row->SetActive(true);
        const List<Ref<SceneObject>> parts = row->Children();
        for (const std::string& cell : Split(line, '|')) {
            const Ref<SceneObject> place = Instantiate(placeHolderPrefab, parts.empty() ? row : parts[0]);
            place->SetActive(true);
            places.Add(BonusItemPosition(place, cell));
        }
    }
    return places;
}

// ---- One after the other

Routine GachaBonusItemsController::OpenOneByOne()
{
    constexpr double kBefore = 1.5, kEach = 0.4; // s
    co_await Seconds(kBefore);
    for (const Ref<GachaContainerTileScript_r21>& tile : mTileScripts) {
        if (tile) tile->RevealContent(/*onGrid=*/true, isSkip);
        co_await Seconds(kEach);
    }
    OnFinishedRevealBonusItem();
}

void GachaBonusItemsController::OnClickSkip()
{
    if (std::exchange(isSkip, true)) return;
    Switch(skipButton, false);
    m_opening.Stop();
    for (const Ref<GachaContainerTileScript_r21>& tile : mTileScripts) tile->RevealContent(/*onGrid=*/false, /*skip=*/true);
    OnFinishedRevealBonusItem();
}

void GachaBonusItemsController::OnFinishedRevealBonusItem()
{
    if (claimShowTween) PlayTween(claimShowTween);
    else Switch(claimButton, true);
    PlayTween(skipHideTween);
}

// ---- Leaving

void GachaBonusItemsController::Back()
{
    if (claimButton->IsActive()) OnClickClaim();
    else OnClickSkip();
}

void GachaBonusItemsController::OnClickClaim()
{
    if (IsClosing()) return;
    Reset();
    MenuHideFunc();
    CloseScreen();
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->ShowGachaResultScreen();
}

void GachaBonusItemsController::MenuHideFunc()
{
    if (GachaSequenceLoader::HasInstance()) GachaSequenceLoader::Instance()->GachaMode = GachaModeEnum::None;
    ClearGachaResult();
}

void GachaBonusItemsController::ClearGachaResult()
{
    for (const Ref<GachaContainerTileScript_r21>& tile : mTileScripts)
        if (tile) DestroySoon(tile->GetObject());
    mTileScripts.clear();
}
