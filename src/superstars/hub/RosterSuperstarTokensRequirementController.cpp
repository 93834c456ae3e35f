#include "superstars/hub/RosterSuperstarTokensRequirementController.h"

#include "analytics/PaymentFunnel.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "superstars/hub/RewardRedirectList.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kTint = 0.42f;

using Screen = RosterSuperstarTokensRequirementController;

DESCRIBE(RosterSuperstarTokensRequirementController)
{
    TEMPLATE("Prefabs/frontEnd_ss_token_requirement");
    FIELDS(tileToken, TokenGrid_Root, Upsell_Tile_Root, trainersTokenStuffs, shardStuffs, gachaStuffs, mCurrencyStuff, wrestlerTilePrefab,
        wrestlerTileRoot, NotAvailText, popupTitleText, shardDescriptionText, mCurrencyTokenDescLbl, tokenName, tokenDesc, redirectList,
        HideListTween, ShowListTween, gachaTokenTile, currencyTile, lootButton)
    BUTTONS(CloseScreen, OnClickLoot)
}

Routine Screen::PushRoutine(Ptr<ScreenInfo> info)
{
    PaymentFunnel::SetCategory(PaymentFunnel::Category::NECPopup);
    const auto type = info->Get<UpsellType>(Info_Upsell_Type);
    mCurrentWrestler = info->TryGet<Ptr<WrestlerItem>>(Info_Current_Wrestler);
    Switch(trainersTokenStuffs, type == UpsellType::TokenRequirement);
    Switch(shardStuffs, type == UpsellType::ShardRequirement);
    Switch(gachaStuffs, type == UpsellType::GachaTokenRequirement);
    Switch(mCurrencyStuff, type == UpsellType::CurrencyRequirement);
    Switch(Upsell_Tile_Root, false);

    switch (type) {
    case UpsellType::TokenRequirement:
        if (mCurrentWrestler) PopulateTokens(info->TryGet<std::string>(Info_Current_Token));
        PaymentFunnel::SetStepNECLoaded("null");
        break;
    case UpsellType::ShardRequirement: PopulateShard(); break;
    case UpsellType::GachaTokenRequirement: PopulateGachaToken(info->Get<Ptr<CurrencyData>>(Info_Current_Token)); break;
    case UpsellType::CurrencyRequirement:
        PopulateCurrencyToken(info->Get<Ptr<CurrencyData>>(Info_Current_Token), info->TryGet<GemType>(Info_HSFGemType));
        break;
    }
    co_await UIScreen::PushRoutine(info);
}

// The player may have bought or opened something meanwhile.
void Screen::OnFocus()
{
    for (const Needed& needed : m_tokens)
        if (needed.tile) needed.tile->UpdateEvoTokensAmount(needed.amount);
    if (const Ref<RosterSuperstarHubController> hub = FindScreen<RosterSuperstarHubController>()) hub->UpdateTokenAmountsOnDetailsTab();
}

void Screen::CloseScreen()
{
    PaymentFunnel::SetStep(PaymentFunnel::Step::CloseNECPopup);
    UIScreen::CloseScreen();
}

// ---- Tokens

void Screen::PopulateTokens(const std::string& first)
{
    Write(NotAvailText, ZQXLocalization::Get("!!TOKEN_NOT_AVAILABLE"));
    Empty(TokenGrid_Root);
    m_tokens.clear();
    selectedToken = nullptr;
    const EvoRequiredTokenInfo required = EvoTableDataManager::Instance().GetEvoRequiredTokenInfo(mCurrentWrestler->Form->EvoParameter());
    const Map<std::string, int> amounts = required.GetRequiredTokenAmounts();
    Ref<InventoryTileScript> chosen;
    for (const Ptr<TokenData>& token : required.GetCombinedSortedTokens()) {
        const Ref<InventoryTileScript> tile = Instantiate(tileToken, TokenGrid_Root)->GetComponent<InventoryTileScript>();
        const int amount = amounts.Get(token->ID);
        tile->PopulateEvoTokens(token, amount, Bind(this, &Screen::OnClickToken));
        m_tokens.Add({tile, amount});
        if (!chosen && token->ID == first) chosen = tile;
    }
    if (!chosen && !m_tokens.empty()) chosen = m_tokens[0].tile;
    if (chosen) OnClickToken(chosen);
}

void Screen::OnClickToken(Ref<InventoryTileScript> tile)
{
    const Ptr<TokenData> token = std::get<Ptr<TokenData>>(tile->data);
    if (selectedToken == token) return;
    for (const Needed& needed : m_tokens) needed.tile->SetHighlightActive(needed.tile == tile);
    Switch(NotAvailText, false);
    redirectList->CleanTiles();
    selectedToken = token;
    tokenName->SetColor(Lerp(token->GetTokenColorForText(), {1, 1, 1, 1}, kTint)); // black would be hard to read
    Write(tokenName, ZQXLocalization::Get(token->Name));
    Write(tokenDesc, ZQXLocalization::Get(token->Desc));
    HideListTween->PlayWithCallback(Bind(this, [token](Screen& self) {
        self.AfterTokenBags(Bind(&self, [token](Screen& self) {
            if (self.selectedToken != token) return; // the player has chosen another one
            const int rows = self.redirectList->Populate(token->ID, -1, nullptr, false, false, false);
            self.PopulateUpsell(token->UpsellGrabBag());
            self.ShowList(rows);
        }));
    }));
}

// ---- Shards and currencies

void Screen::PopulateShard()
{
    const SSGroupData& group = *mCurrentWrestler->Form->SSGroup();
    Write(NotAvailText, ZQXLocalization::Fill("!!R29_SHARD_DIRECTING_NO_CURRENT_SOURCE", mCurrentWrestler->Form->Name()));
    Write(popupTitleText, ZQXLocalization::Get("!!R29_SHARD_UPSELL_POPUP_TITLE"));
    Write(shardDescriptionText, ZQXLocalization::Get("!!R29_SHARD_DESCRIPTION"));
    Empty(wrestlerTileRoot);
    const Ref<WrestlerTileScript> tile = Instantiate(wrestlerTilePrefab, wrestlerTileRoot)->GetComponent<WrestlerTileScript>();
    tile->TileMode = WrestlerTileMode::RosterInventoryGreyedout;
    tile->Populate(mCurrentWrestler);
    tile->SetActiveShardProgress(true);
    tile->SetWrestlerPortraitSaturation(nullptr);
    PopulateDeepLinks(std::string(group.ShardID()));
}

void Screen::PopulateGachaToken(const Ptr<CurrencyData>& currency)
{
    const bool comesByItself = currency->RegenerationType == "Daily";
    Write(NotAvailText, ZQXLocalization::Get(comesByItself ? "!!GACHA_TOKEN_TOMORROW" : "!!GACHA_TOKEN_NOT_AVAILABLE"));
    gachaTokenTile->Populate(currency, PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID), nullptr);
    AfterTokenBags(Bind(this, [id = currency->ID](Screen& self) { self.PopulateDeepLinks(id); }));
}

// Stardust has words of its own for each class.
static std::string StardustText(std::string_view key, GemType gem)
{
    const char* name = nullptr;
    switch (gem) {
    case GemType::Black: name = "STRIKER"; break;
    case GemType::Red: name = "POWERHOUSE"; break;
    case GemType::Blue: name = "ACROBAT"; break;
    case GemType::Green: name = "TECHNICIAN"; break;
    case GemType::Yellow: name = "SHOWBOAT"; break;
    case GemType::Purple: name = "TRICKSTER"; break;
    default: return {};
    }
    return ZQXLocalization::Get(std::string(key) + name);
}

void Screen::PopulateCurrencyToken(const Ptr<CurrencyData>& currency, GemType gem)
{
    const bool isStardust = currency->CurrencyCategory == CurrencyCategoryEnum::StarFillCurrency;
    const bool isNormal = currency->CurrencyCategory == CurrencyCategoryEnum::NormalCurrency;
    Write(NotAvailText, isStardust ? StardustText("!!R35_HSF_DIRECTING_NO_CURRENT_SOURCE_", gem)
                        : isNormal ? ZQXLocalization::Get("!!CURRENCY_ONLY_IN_SHOPS")
                                   : "");
    Write(mCurrencyTokenDescLbl, isStardust ? StardustText("!!R35_HSF_UPSELL_DESCTIPION_", gem)
                                 : isNormal ? ZQXLocalization::Get(currency->Description)
                                            : "");
    if (isNormal) Write(popupTitleText, currency->CurrencyName());
    currencyTile->Populate(currency, PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID), nullptr);
    PopulateDeepLinks(currency->ID);
}

// ---- The list of sources

void Screen::AfterTokenBags(Callback<> next)
{
    const Ref<GrabBagManager> bags = GrabBagManager::Instance();
    if (!bags) return next();
    bags->RequestPurchasableBags(GrabBagManager::RequestBagsFilter::Token, [next](bool) { next(); });
}

void Screen::PopulateDeepLinks(const std::string& itemID)
{
    const int rows = redirectList->Populate(itemID, -1, nullptr, false, false, false);
    PopulateOfferUpsell(itemID);
    ShowList(rows);
}

void Screen::ShowList(int rows)
{
    Switch(NotAvailText, rows == 0);
    Switch(lootButton, rows == 0 && shardStuffs->IsActiveItself()); // where its words lead
    ShowListTween->PlayWithCallback(Bind(this, [](Screen& self) { self.redirectList->UpdateScrollerEnableStatus(); }));
}

void Screen::OnClickLoot()
{
    CloseScreen();
    BottomMenuController::Instance()->OnClickButton(MenuType::Gacha);
}

// ---- A bag that holds the token

void Screen::PopulateUpsell(const std::string& bagID)
{
    const Ref<GrabBagManager> bags = GrabBagManager::Instance();
    if (bagID.empty() || !bags) return;
    if (bags->purchaseableGrabBags.Contains(bagID)) return ShowBag(bagID);
    if (mGettingGrabBags) return;
    mGettingGrabBags = true;
    bags->RequestPurchasableBags(GrabBagManager::RequestBagsFilter::Currency, Bind(this, [bagID](Screen& self, bool ok) {
        self.mGettingGrabBags = false;
        if (ok) self.ShowBag(self.selectedToken ? self.selectedToken->UpsellGrabBag() : bagID);
    }));
}

void Screen::ShowBag(const std::string& bagID) { Switch(Upsell_Tile_Root, GrabBagManager::Instance()->OfferBag(Upsell_Tile_Root, bagID)); }
