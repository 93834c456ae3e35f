/*
 * Loads the token table and resolves what a token shows and offers: its texture path, its text
 * colour and its grab bag, with a default where the row names none.
 */
#include "superstars/rows/TokenData.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/GemColors.h"
#include "data/MiscParams.h"

BATCH_TABLE(18, TokenDataManager, "db_Token.json", TableFormat::OldJson)
COLUMNS(TokenData)
{
    COLUMN("TokenID", ID)
    COLUMN("TokenName", Name)
    COLUMN("Rarity", Rarity, 1)
    COLUMN("TokenDesc", Desc)
    TokenTexture = "UI/Tokens/" + record.Text("TokenTexture");
    COLUMN("TokenColor", TokenColor)
    COLUMN("Upsell", m_upsell)
}

const std::string& TokenData::UpsellGrabBag() const
{
    return m_upsell.empty() ? MiscParams::Instance().GrabBagID_Token_Upsell_Default : m_upsell;
}
// A colour name that cannot be parsed counts as GemType::None, whose text colour is then used.
Color TokenData::GetTokenColorForText() const { return ColorsOf(Parse(TokenColor, GemType::None)).onText; }
void TokenData::LoadTextureToImage(const Ref<Image>& image) const
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(TokenTexture, image);
}
