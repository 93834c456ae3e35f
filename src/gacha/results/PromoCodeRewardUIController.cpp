#include "gacha/results/PromoCodeRewardUIController.h"

#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "gacha/opening/GachaContainerTileScript_r21.h"
#include "items/RewardEntry.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PromoCodeRewardUIController)
{
    TEMPLATE("Prefabs/frontEnd_promo_code_reward");
    FIELDS(DisplayRuleList, containerPrefab, rowPrefab, placeHolderPrefab, bonusItemContainer, moreItemsContainer, claimButton, skipButton)
    OPTIONAL_FIELDS(tileGrid, claimShowTween, skipHideTween)
    BUTTONS(OnClickSkip, OnClickClaim)
}
static const ScreenFacts s_facts(
    "frontEnd_promo_code_reward", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

static constexpr int kManyItems = 10; // from so many on they stand in a list
static constexpr float kContainerScale = 2.5f;

BonusItemPosition::BonusItemPosition(const Ref<SceneObject>& placeHolder, std::string_view cell) : PlaceHolder(placeHolder)
{
    TryParseNumber(Trim(cell.substr(0, cell.find(':'))), ScaleRatio);
    if (const size_t colon = cell.rfind(':'); colon != cell.npos) Align = Parse(Trim(cell.substr(colon + 1)), BonusItemAlign::CENTER);
}

// ---- Coming

Routine PromoCodeRewardUIController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->KeyExists("rewards")) Populate(info->Get<List<Ptr<RewardEntry>>>("rewards"));
    return UIScreen::PushRoutine(std::move(info));
}

void PromoCodeRewardUIController::Populate(const List<Ptr<RewardEntry>>& rewards)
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
        card->Populate(rewards[size_t(i)], PosterTileMode::PosterReveal);
        mTileScripts.Add(card);
    }
    Switch(claimButton, false);
    m_reveal.Stop();
    m_reveal = StartRoutine(StartReveal());
}

void PromoCodeRewardUIController::Reset()
{
    for (const Ref<SceneObject>& child : bonusItemContainer->Children())
        if (child->GetName() != "LayoutTemplateItem") DestroySoon(*child);
}

List<BonusItemPosition> PromoCodeRewardUIController::GenerateBonusItemsDisplayMap(int count)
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

Routine PromoCodeRewardUIController::StartReveal()
{
    constexpr double kBefore = 1.5, kEach = 0.4; // s
    co_await Seconds(kBefore);
    for (const Ref<GachaContainerTileScript_r21>& tile : mTileScripts) {
        if (tile) tile->RevealContent(/*onGrid=*/true, isSkip);
        co_await Seconds(kEach);
    }
    OnFinishedRevealBonusItem();
}

void PromoCodeRewardUIController::OnClickSkip()
{
    if (std::exchange(isSkip, true)) return;
    Switch(skipButton, false);
    m_reveal.Stop();
    for (const Ref<GachaContainerTileScript_r21>& tile : mTileScripts) tile->RevealContent(/*onGrid=*/false, /*skip=*/true);
    OnFinishedRevealBonusItem();
}

void PromoCodeRewardUIController::OnFinishedRevealBonusItem()
{
    if (claimShowTween) PlayTween(claimShowTween);
    else Switch(claimButton, true);
    PlayTween(skipHideTween);
}

// ---- Leaving

void PromoCodeRewardUIController::Back()
{
    if (claimButton->IsActive()) OnClickClaim();
    else OnClickSkip();
}

void PromoCodeRewardUIController::OnClickClaim()
{
    if (IsClosing()) return;
    Reset();
    MenuHideFunc();
    CloseScreen();
}

void PromoCodeRewardUIController::ClearGachaResult()
{
    for (const Ref<GachaContainerTileScript_r21>& tile : mTileScripts)
        if (tile) DestroySoon(tile->GetObject());
    mTileScripts.clear();
}
