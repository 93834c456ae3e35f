#include "items/CurrencyData.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/Enums.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "superstars/Enums.h"

BATCH_TABLE(6, CurrencyDataManager, "db_Currency.json", TableFormat::Csv)
COLUMNS(CurrencyData)
{
    COLUMN("CurrencyID", ID)
    m_name.SetKey(record.Text("CurrencyName"));
    COLUMN("CurrencyCategory", CurrencyCategory)
    COLUMN("IconTexture", IconTexture)
    if (!IconTexture.starts_with("UI/Currency/")) IconTexture.insert(0, "UI/Currency/");
    COLUMN("AlternateCurrency", m_alternateID)
    if (!AlternateCurrency()) m_alternateID.clear();
    COLUMN("AlternateCurrencyCost", AlternateCurrencyCost)
    const std::string hidden = record.Text("Hidden");
    isHidden = hidden == "1" || EqualIgnoringCase(hidden, "yes") || EqualIgnoringCase(hidden, "true");
    COLUMN("RegenValue", RegenerationTimeInMin)
    COLUMN("Max", RegenerationMax)
    COLUMN("RegenType", RegenerationType)
    COLUMN("Description", Description)
    COLUMN("Upsell", UpsellGrabBag)
    CanRecycle = record.Text("CanRecycle") == "1";
    COLUMN("rID", rID)
    COLUMN("rAmount", rAmount)
    COLUMN("rType", rType)
    if (std::string events = record.Text("LinkedRBEIDs"); !events.empty()) LinkedRBEIDs = Split(events, ',');
}

Ptr<CurrencyData> CurrencyData::AlternateCurrency() const { return CurrencyDataManager::Instance().GetData(m_alternateID); }
void CurrencyData::LoadTextureToImage(const Ref<Image>& image) const
{
    if (IconTexture.empty() || !image) return;
    const Ptr<Sprite> shown = image->IsComponentEnabled() ? image->GetSprite() : nullptr;
    if (shown && shown->GetName() == IconTexture) return; // it need not blink
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(IconTexture, image);
}

Ptr<CurrencyData> CurrencyDataManager::GetCurrencyData(std::string_view id)
{
    return Find([&](const CurrencyData& row) { return row.ID == id; });
}
std::string_view CurrencyDataManager::Get_HSF_CurrencyID(GemType wrestlerClass)
{
    switch (wrestlerClass) {
    case GemType::Red: return "StarFill_Powerhouse";
    case GemType::Blue: return "StarFill_Acrobat";
    case GemType::Green: return "StarFill_Technician";
    case GemType::Yellow: return "StarFill_Showboat";
    case GemType::Purple: return "StarFill_Trickster";
    default: return "StarFill_Striker";
    }
}
std::string_view CurrencyDataManager::GetWrestlerSubClassCurrencyID(SuperstarStyleType style)
{
    switch (style) {
    case SuperstarStyleType::Chaotic: return "scc-chaotic";
    case SuperstarStyleType::Aggressive: return "scc-aggressive";
    case SuperstarStyleType::Defensive: return "scc-defensive";
    default: return "scc-focused";
    }
}
