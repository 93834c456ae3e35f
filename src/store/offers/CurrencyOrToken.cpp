#include "store/offers/CurrencyOrToken.h"

#include "app/assets/PictureLoads.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/CountedName.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "items/CurrencyData.h"
#include "superstars/rows/TokenData.h"
#include "ui/TemplateParts.h"

CurrencyOrToken::CurrencyOrToken(std::string_view id)
    : m_id(id),
      m_currency(CurrencyDataManager::Instance().GetData(id)),
      m_token(m_currency ? nullptr : TokenDataManager::Instance().GetData(id))
{
}

std::string CurrencyOrToken::Name(int64_t amount) const
{
    return CountedName(m_currency ? m_currency->CurrencyNameUnlocalized() : m_token ? m_token->Name : "", amount);
}

std::string CurrencyOrToken::Description() const
{
    return m_currency ? ZQXLocalization::Get(m_currency->Description) : m_token ? ZQXLocalization::Get(m_token->Desc) : "";
}

int64_t CurrencyOrToken::Owned() const
{
    const LKResourceData& resources = PlayerInfoScript::Resources();
    return m_token ? resources.GetTokenCount(m_token) : resources.GetCurrencyAmount(m_id);
}

void CurrencyOrToken::ShowIcon(const Ref<Image>& icon) const
{
    Switch(icon, bool(*this));
    if (!icon) return;
    if (m_currency) m_currency->LoadTextureToImage(icon);
    else if (m_token) m_token->LoadTextureToImage(icon);
    else ForgetPicture(icon);
}
