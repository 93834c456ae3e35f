#include "superstars/hub/StatsPanelController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/Enums.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/tiles/EraAndStableTileScript.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kHealthInterval = 1;

DESCRIBE(StatsPanelController)
{
    TEMPLATE("Prefabs/Hub/StatsPanel");
    FIELD(RarityStars).Size(6);
    FIELD(mFocusGems).Size(2);
    FIELD(mTextStats).Size(int(WrestlerStat::Count));
    FIELD(tokenSlots).Size(4);
    FIELD(tokenImages).Size(4);
    FIELD(tokenCounts).Size(4);
    FIELDS(WrestlerName, WrestlerLevel, TalentValue, subTitle, bio, className, eraName, oneLevelCost, maxLevelCost, maxLevel,
        movesStackCount, bioImage, classImage, eraImage, mButtonLevelupMax, mButtonSell, healthInfoGroup, EraAndStableTileGrid,
        EraAndStableTilePrefab, movesStack)
    OPTIONAL_FIELDS(ShowTween, mWrestlerTile)
}

void StatsPanelController::OnCreated()
{
    PlayerInfoScript::Resources().TokenInventoryChanged += Bind(this, &StatsPanelController::UpdateEvoTokenCount);
}
void StatsPanelController::OnDestroyed()
{
    if (PlayerInfoScript::HasInstance())
        PlayerInfoScript::Resources().TokenInventoryChanged -= Bind(this, &StatsPanelController::UpdateEvoTokenCount);
}

void StatsPanelController::OnFrame()
{
    timeCounter += Clock::GameDelta();
    if (timeCounter <= kHealthInterval) return;
    timeCounter = 0;
    if (!mCurrentWrestler) mCurrentWrestler = PlayerInfoScript::Resources().GetCurrentWrestler();
    if (mCurrentWrestler) healthInfoGroup->Populate(mCurrentWrestler);
}

void StatsPanelController::PlayShowTween()
{
    if (ShowTween && !ShowTween->AnyTweenPlaying()) ShowTween->Play();
}

// ---- Filling. Several wishes of one frame fill it once.

void StatsPanelController::PopulateWrestlerStats()
{
    const Ptr<WrestlerItem> chosen = PlayerInfoScript::Resources().GetCurrentWrestler();
    if (chosen == mWrestlerToPopulate && m_filling) return;
    m_filling.Stop();
    m_filling = StartRoutine(FillNextFrame(chosen));
    UpdateMovesStack();
}

Routine StatsPanelController::FillNextFrame(Ptr<WrestlerItem> superstar)
{
    mWrestlerToPopulate = superstar;
    co_await NextFrame();
    mCurrentWrestler = std::exchange(mWrestlerToPopulate, nullptr);
    if (mCurrentWrestler) Fill();
}

void StatsPanelController::Fill()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    Write(WrestlerName, superstar.Form->Name());
    Write(subTitle, superstar.Form->Title());
    Write(bio, superstar.Form->Bio());
    Write(TalentValue, std::to_string(superstar.Talent()));
    Write(WrestlerLevel, Format("{0}/{1}", superstar.Level(), superstar.MaxLevel()));
    WrestlerTileScript::SetRarityStars(mCurrentWrestler, RarityStars);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar.PortraitTextureBig(), bioImage);
    healthInfoGroup->Populate(mCurrentWrestler);

    const Ptr<AbilityItem> first = superstar.InnateCards.empty() ? nullptr : superstar.InnateCards[0];
    if (first && first->Form)
        for (const Ref<Text>& label : {subTitle, className}) label->SetColor(first->Form->GetGemColorForText());
    if (mWrestlerTile) {
        mWrestlerTile->TileMode = WrestlerTileMode::RosterMain;
        mWrestlerTile->Populate(mCurrentWrestler);
    }
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const List<int> focus = superstar.GetGemFocusList();
    for (size_t i = 0; i < mFocusGems.size(); ++i) {
        Switch(mFocusGems[i], i < focus.size());
        if (sprites && i < focus.size())
            mFocusGems[i]->SetSprite(sprites->GetClassGemSprite(focus[i], superstar.Form->SSGroup()->SuperstarStyle()));
    }
    mButtonSell->SetInteractable(PlayerInfoScript::Resources().Wrestlers.Count() > 1);
    UpdateExpValues();
    UpdateEraAndStableIcons();
    ShowGroups();
    UpdateEvoTokenCount();
}

static bool IsRarity(const EraAndStableData& group) { return group.ID.starts_with("Rarity_"); }

void StatsPanelController::UpdateEraAndStableIcons()
{
    Empty(EraAndStableTileGrid);
    for (const Ptr<EraAndStableData>& group : mCurrentWrestler->Form->Stables())
        if (group && !IsRarity(*group))
            if (const auto tile = Instantiate(EraAndStableTilePrefab, EraAndStableTileGrid)->GetComponent<EraAndStableTileScript>())
                tile->Populate(*group);
}

// The names of all classes and eras, with the picture of the last.
void StatsPanelController::ShowGroups()
{
    const std::tuple<const char*, Ref<Text>, Ref<Image>> kinds[] = {{"Color", className, classImage}, {"Era", eraName, eraImage}};
    for (const auto& [start, label, image] : kinds) {
        std::string names;
        for (const Ptr<EraAndStableData>& group : mCurrentWrestler->Form->Stables()) {
            if (!group || !group->ID.starts_with(start)) continue;
            names += (names.empty() ? "" : " / ") + ZQXLocalization::Get(group->Name());
            const std::string logo(group->LogoTexture());
            if (const Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>(logo)) image->SetSprite(sprite);
            else ZQXResourceManager::LoadOnDemandLooseTextureToImage(logo, image);
        }
        Write(label, names);
    }
}

void StatsPanelController::UpdateExpValues()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    const Ptr<XPTableData> table = superstar.Form->XpTable();
    const int highest = superstar.MaxLevel();
    const int affordable = table->GetMaxLevelWithCurrentInventory(superstar.Xp, PlayerInfoScript::Resources().SoftCurrency(), highest);
    const bool canLevelUp = superstar.Level() < affordable;
    const int target = canLevelUp ? affordable : highest;
    mButtonLevelupMax->SetInteractable(canLevelUp);
    Write(oneLevelCost, superstar.IsMaxLevel() ? "" : std::to_string(superstar.GetLevelData()->mRemainingXPToLevelUp));
    Write(maxLevel, target < highest ? ZQXLocalization::Get("!!TO_LV") + std::to_string(target) : ZQXLocalization::Get("!!MAX"));
    Write(maxLevelCost, std::to_string(table->GetXpToReachLevel(target) - superstar.Xp));
}

// ---- Tokens and figures

void StatsPanelController::UpdateEvoTokenCount()
{
    if (!mCurrentWrestler) return;
    const EvoRequiredTokenInfo required = EvoTableDataManager::Instance().GetEvoRequiredTokenInfo(mCurrentWrestler->Form->EvoParameter());
    List<RequiredTokenInfo> tokens = required.MainToken;
    for (const RequiredTokenInfo& token : required.SecondaryToken) tokens.Add(token);
    for (size_t i = 0; i < tokenSlots.size(); ++i) {
        Switch(tokenSlots[i], i < tokens.size());
        const Ptr<TokenData> token = i < tokens.size() ? TokenDataManager::Instance().GetData(tokens[i].TokenID) : nullptr;
        if (!token) continue;
        token->LoadTextureToImage(tokenImages[i]);
        Write(tokenCounts[i], Format("{0}/{1}", PlayerInfoScript::Resources().GetTokenCount(token), tokens[i].Amount));
    }
    UpdateGemStats();
}

void StatsPanelController::UpdateGemStats()
{
    using enum WrestlerStat;
    for (const WrestlerStat stat : {ATK, PWR, AGI, TEC, RES, CHT})
        Write(mTextStats[size_t(stat)], std::to_string(mCurrentWrestler->GetStat(stat)));
}

void StatsPanelController::UpdateMovesStack()
{
    const int posters = PlayerInfoScript::Resources().GetTotalPosterCount();
    Write(movesStackCount, std::to_string(posters));
    Switch(movesStack, posters > 0);
}
