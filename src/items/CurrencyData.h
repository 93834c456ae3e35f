#pragma once
#include "core/ZQXLocalization.h"
#include "core/ZQXLocalizedString.h"
#include "data/DataManager.h"
#include "engine/core/Enum.h"
#include "engine/core/Ref.h"

class Image;
enum class GemType : int;
enum class SuperstarStyleType : int;

ENUM(CurrencyCategoryEnum, NormalCurrency = 0, GachaToken, Stamina, HealthPack, PVP, InventorySlot, PlayerRankXP, Gem, BagToken,
    FightCardToken, Consumable, Faction, CashContractToken, SkinShardToken, PerkCurrency, AutoclearTicket, StarFillCurrency,
    PremiumRewardCurrency, BasicRewardCurrency, PVEPremiumTicket, PVEBasicTicket, MomentPosterToken)
// What is left of something that was recycled.
ENUM(RecycleType, Currency = 0, Bag, Poster, Tokens)

// A currency that players hold.
class CurrencyData {
public:
    std::string ID;
    const std::string& CurrencyName() const { return m_name.localized(); }
    const std::string& CurrencyNameUnlocalized() const { return m_name.key(); }
    CurrencyCategoryEnum CurrencyCategory = CurrencyCategoryEnum::NormalCurrency;
    std::string IconTexture, Description;
    void LoadTextureToImage(const Ref<Image>& image) const;
    bool isHidden = false;

    Ptr<CurrencyData> AlternateCurrency() const; // one from further up in the table
    int AlternateCurrencyCost = 0;
    std::string UpsellGrabBag;

    int RegenerationTimeInMin = 0, RegenerationMax = 0; // one each so many minutes, up to so many
    std::string RegenerationType;                       // "None" for those that don't

    bool CanRecycle = false;
    std::string rID;
    int rAmount = 0;
    RecycleType rType = RecycleType::Currency;

    List<std::string> LinkedRBEIDs; // live events
    void Populate(const Record& record);

private:
    ZQXLocalizedString m_name;
    std::string m_alternateID; // rows that held each other would outlive their table
};
class CurrencyDataManager : public DataManager<CurrencyData> {
    TABLE_MANAGER(CurrencyDataManager)
public:
    Ptr<CurrencyData> GetCurrencyData(std::string_view id); // also the one without an id

    // What fills the hollow stars of a class.
    static std::string_view Get_HSF_CurrencyID(GemType wrestlerClass);
    Ptr<CurrencyData> Get_HSF_CurrencyData(GemType wrestlerClass) { return GetData(Get_HSF_CurrencyID(wrestlerClass)); }
    static std::string_view GetWrestlerSubClassCurrencyID(SuperstarStyleType style);
    Ptr<CurrencyData> GetWrestlerSubClassCurrencyData(SuperstarStyleType style) { return GetData(GetWrestlerSubClassCurrencyID(style)); }
};
