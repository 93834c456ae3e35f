#include "superstars/hub/StatsPanelController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceManager.h"
#include "net/Multiplayer.h"
#include "net/RequestBuilder.h"
#include "social/FactionChatChannel.h"
#include "superstars/Enums.h"
#include "superstars/hub/FocusGems.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/tiles/EraAndStableTileScript.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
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
    OPTIONAL_FIELDS(ShowTween, mWrestlerTile, AllianceParentObject, AllianceHelpButton)
    BUTTONS(OnClickMaxWrestler, OnClickAllianceHelp)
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
    if (!mCurrentWrestler) return;
    healthInfoGroup->Populate(mCurrentWrestler);
    UpdateAllianceHelpButton();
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
    Write(TalentValue, Grouped(superstar.Talent()));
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
    ShowFocusGems(superstar, mFocusGems);
    mButtonSell->SetInteractable(PlayerInfoScript::Resources().Wrestlers.Count() > 1);
    UpdateExpValues();
    UpdateEraAndStableIcons();
    UpdateAllianceHelpButton();
    UpdateEvoTokenCount();
}

void StatsPanelController::UpdateEraAndStableIcons()
{
    const WrestlerData& row = *mCurrentWrestler->Form;
    EraAndStableTileScript::FillGrid(row, EraAndStableTileGrid, EraAndStableTilePrefab);
    EraAndStableTileScript::ShowGroups(row, "Color", className, classImage);
    EraAndStableTileScript::ShowGroups(row, "Era", eraName, eraImage);
}

void StatsPanelController::UpdateExpValues()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    const int highest = superstar.MaxLevel(), affordable = UpgradeRules::AffordableLevel(superstar);
    const bool canLevelUp = superstar.Level() < affordable;
    const int target = canLevelUp ? affordable : highest;
    mButtonLevelupMax->SetInteractable(canLevelUp);
    Write(oneLevelCost, superstar.IsMaxLevel() ? "" : ZQXLocalization::GetFormattedNumber(superstar.GetLevelData()->mRemainingXPToLevelUp));
    Write(maxLevel, target < highest ? ZQXLocalization::Get("!!TO_LV") + " " + Grouped(target) : ZQXLocalization::Get("!!MAX"));
    Write(maxLevelCost, ZQXLocalization::GetFormattedNumber(UpgradeRules::CostOfLevel(superstar, target)));
}

void StatsPanelController::OnClickMaxWrestler()
{
    if (!mCurrentWrestler) return;
    UpgradeRules::AskToMaxOut(*mCurrentWrestler, Bind(this, [](StatsPanelController& self, int level) {
        const WrestlerItem& superstar = *self.mCurrentWrestler;
        const MessageCallback answered = Bind(&self, [](StatsPanelController& self, bool, const Value&) { self.PopulateWrestlerStats(); });
        Multiplayer::ExecuteWithBlocking(
            Multiplayer::LevelUpWrestler(std::string(superstar.Form->ID), level - superstar.Level(), answered));
    }));
}

// ---- Asking the faction to heal somebody injured

void StatsPanelController::UpdateAllianceHelpButton()
{
    if (!AllianceHelpButton || !mCurrentWrestler) return;
    if (!m_helpColors) m_helpColors = AllianceHelpButton->colors;
    const bool isInFaction = AllianceManager::IsInFaction();
    const bool isShown = mCurrentWrestler->HPInjuredTime != 0 && (!isInFaction || FactionChatChannel::IsSubscribed());
    Switch(AllianceParentObject, isShown);
    if (!isShown) return;
    const bool isAsked = isInFaction && FactionChatChannel::IsHelpRequested(std::string(mCurrentWrestler->Form->ID));
    ControlColors colors = *m_helpColors;
    if (isAsked || !isInFaction)
        colors.normal = colors.highlighted = colors.pressed = isAsked ? Color(1, 0, 0, 1) : Color(0.35f, 0.35f, 0.35f, 1);
    AllianceHelpButton->colors = colors;
    AllianceHelpButton->ShowState();
    const Ref<ZQXText> label = AllianceHelpButton->GetComponentBelow<ZQXText>();
    if (!label) return;
    const float tint = isAsked ? 0.75f : isInFaction ? 1 : 0.5f;
    label->SetColor({tint, tint, tint, 1});
    Write(label, ZQXLocalization::Get(isAsked ? "!!ALLIANCE_HELP_HELP_REQUESTED" : "!!ALLIANCE_HELP"));
}

void StatsPanelController::OnClickAllianceHelp()
{
    if (mCurrentWrestler) Multiplayer::SendHealRequest(*mCurrentWrestler);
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
        Write(tokenCounts[i], Format("{0}/{1}", Grouped(PlayerInfoScript::Resources().GetTokenCount(token)), Grouped(tokens[i].Amount)));
    }
    UpdateGemStats();
}

void StatsPanelController::UpdateGemStats()
{
    using enum WrestlerStat;
    for (const WrestlerStat stat : {ATK, PWR, AGI, TEC, RES, CHT})
        Write(mTextStats[size_t(stat)], Grouped(mCurrentWrestler->GetStat(stat)));
}

void StatsPanelController::UpdateMovesStack()
{
    const int posters = PlayerInfoScript::Resources().GetTotalPosterCount();
    Write(movesStackCount, Grouped(posters));
    Switch(movesStack, posters > 0);
}
