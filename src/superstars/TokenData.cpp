#include "superstars/TokenData.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/GemColors.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"

BATCH_TABLE(18, TokenDataManager, "db_Token.json", TableFormat::OldJson)
COLUMNS(TokenData)
{
    COLUMN("TokenID", ID)
    COLUMN("TokenName", TokenName)
    COLUMN("Rarity", Rarity, 1)
    COLUMN("TokenDesc", TokenDesc)
    TokenTexture = "UI/Tokens/" + record.Text("TokenTexture");
    COLUMN("TokenColor", TokenColor)
    COLUMN("Upsell", m_upsell)
}

std::string TokenData::Name() const { return ZQXLocalization::Get(TokenName); }
std::string TokenData::Desc() const { return ZQXLocalization::Get(TokenDesc); }
const std::string& TokenData::UpsellGrabBag() const
{
    return m_upsell.empty() ? MiscParams::Instance().GrabBagID_Token_Upsell_Default : m_upsell;
}
Color TokenData::GetTokenColorForText() const { return ColorsOf(Parse(TokenColor, GemType::None)).onText; }
void TokenData::LoadTextureToImage(const Ref<Image>& image) const
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(TokenTexture, image);
}
