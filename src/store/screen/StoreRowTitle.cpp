#include "store/screen/StoreRowTitle.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/screen/StoreMain.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreRowTitle)
{
    FIELDS(mTitleNameText)
    OPTIONAL_FIELDS(mSubTitleText, mHeaderImg, mTooltipBtn)
    BUTTONS(OnClickToolTiP)
}

void StoreRowTitle::Populate(const Ptr<OfferSectionData>& section)
{
    Write(mTitleNameText, section->Title());
    if (mHeaderImg && !section->HeaderTexture.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(section->HeaderTexture, mHeaderImg);
    else if (StoreMain::HasInstance()) StoreMain::Instance()->SetOfferSectionSprite(section->HeaderColor, mHeaderImg, true);
    Switch(mTooltipBtn, !section->ToolTipText.empty());
    m_toolTip = ZQXLocalization::Get(section->ToolTipText);
    m_subtitle = section->SubTitle();
    m_hasTimer = section->EndDate.has_value();
    if (m_hasTimer) m_countdown = Countdown::Until(section->EndDate->ToUnix(), Countdown::Source::ServerClock);
    Switch(mSubTitleText, !m_subtitle.empty());
    ShowSubtitle();
}

void StoreRowTitle::ShowSubtitle()
{
    Write(mSubTitleText, m_hasTimer ? Format(m_subtitle, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft())) : m_subtitle);
}

void StoreRowTitle::OnFrame()
{
    if (!m_hasTimer || !m_countdown.TakeNewSecond()) return;
    ShowSubtitle();
    if (!m_countdown.IsOver()) return;
    m_hasTimer = false; // the store is filled anew, once
    if (StoreMain::HasInstance()) StoreMain::Instance()->RefreshTab(true);
}

void StoreRowTitle::OnClickToolTiP() { UIToolTipController::Instance()->Show(mTooltipBtn, {}, m_toolTip); }
