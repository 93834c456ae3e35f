#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class ActiveOfferInfo;
class CurrencyData;
class InventoryTileScript;
class OffersData;
class RewardRedirectList;
class Text;
class TokenData;
class UITweenController;
class ZQXText;
enum class GemType : int;

// Tells where to get what a step of a superstar still lacks. Pushed as "frontEnd_ss_token_requirement" with "Upsell_Type" and what
// that type needs: "current_wrestler", "current_token" (a token's id, or the currency itself), "HSFGemType".
//
// RequirementOffers.cpp holds the offer below the list.
class RosterSuperstarTokensRequirementController : public UIScreen {
    COMPONENT(RosterSuperstarTokensRequirementController, UIScreen)
public:
    ENUM_IN_CLASS(UpsellType, TokenRequirement = 0, ShardRequirement, GachaTokenRequirement, CurrencyRequirement)

    static constexpr char PREFAB_NAME[] = "frontEnd_ss_token_requirement";
    static constexpr char Info_Current_Wrestler[] = "current_wrestler";
    static constexpr char Info_Current_Token[] = "current_token";
    static constexpr char Info_Upsell_Type[] = "Upsell_Type";
    static constexpr char Info_HSFGemType[] = "HSFGemType";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void CloseScreen() override;
    void OnClickToken(Ref<InventoryTileScript> tile);
    void OnClickLoot();

private:
    void PopulateTokens(const std::string& first);
    void PopulateShard();
    void PopulateGachaToken(const Ptr<CurrencyData>& currency);
    void PopulateCurrencyToken(const Ptr<CurrencyData>& currency, GemType gem);
    void AfterTokenBags(Callback<> next);
    void PopulateDeepLinks(const std::string& itemID);
    void ShowList(int rows);
    void PopulateUpsell(const std::string& bagID);
    void ShowBag(const std::string& bagID);
    void PopulateOfferUpsell(const std::string& itemID);
    void OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& info);
    void OfferConfirmModalCallback(bool isConfirmed, const Ptr<OffersData>& offer);

    Ref<SceneObject> tileToken, TokenGrid_Root, Upsell_Tile_Root, trainersTokenStuffs, shardStuffs, gachaStuffs, mCurrencyStuff,
        wrestlerTilePrefab, wrestlerTileRoot, lootButton;
    Ref<Text> NotAvailText, popupTitleText, shardDescriptionText, mCurrencyTokenDescLbl;
    Ref<ZQXText> tokenName, tokenDesc;
    Ref<RewardRedirectList> redirectList;
    Ref<UITweenController> HideListTween, ShowListTween;
    Ref<InventoryTileScript> gachaTokenTile, currencyTile;

    struct Needed {
        Ref<InventoryTileScript> tile;
        int amount = 0;
    };
    Ptr<WrestlerItem> mCurrentWrestler;
    List<Needed> m_tokens;
    Ptr<TokenData> selectedToken;
    bool mGettingGrabBags = false;
};
