#include "app/signin/R41_PlayerData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "app/signin/PlayGamesIdentity.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/rows/XPTableData.h"
#include "ui/TemplateParts.h"
#include "ui/text/DayText.h"
#include "ui/text/Grouped.h"

DESCRIBE(R41_PlayerData)
{
    FIELDS(txtTalent, txtLevel, txtLevelOnIcon, txtName, txtTitle, txtTimePlay)
    FIELDS(imgBg, selectedSprite, unSelectSprite, selectedColor, unSelectColor)
    OPTIONAL_FIELDS(txtTalent2)
}

static constexpr float kRefreshInterval = 3.69f; // s

using LoginType = SQServer::LoginType;

static std::string TalentOnDevice() { return Grouped(PlayerInfoScript::Resources().GetTotalTalentOfAllWrestlers()); }

static const char* TitleOf(LoginType type)
{
    const bool isOther = SpindleStartUpScene::Instance()->IsCheckIDGameCenter;
    switch (type) {
    case LoginType::FACEBOOK: return "!!R411_DAT_OVRWRT_CONF_FB";
    case LoginType::APPLE: return "!!R411_DAT_OVRWRT_CONF_IOS";
    case LoginType::GC: return isOther ? "!!R493_DAT_OVRWRT_CONF_DEVICE_GC2" : "!!R493_DAT_OVRWRT_CONF_GC";
    case LoginType::GPGS: return isOther ? "!!R493_DAT_OVRWRT_CONF_DEVICE_GPGS2" : "!!R493_DAT_OVRWRT_CONF_GPGS";
    case LoginType::NORVANEID: return "!!R505_DAT_OVRWRT_CONF_NORVANE";
    default: return nullptr;
    }
}

void R41_PlayerData::Populate(const std::string& name, const std::string& talent, const std::string& level)
{
    Write(txtName, Text::Literal(name));
    Write(txtTalent, talent);
    Write(txtLevelOnIcon, level);
    Write(txtLevel, ZQXLocalization::Get("!!R411_DAT_OVRWRT_CONF_LVL") + level);
}

void R41_PlayerData::PopulatePlayerData(bool onDevice, const Value& summary, LoginType type)
{
    m_isFilled = true;
    m_isOnDevice = onDevice;
    if (onDevice) PopulateFromDevice(type);
    else if (summary.IsMap()) PopulateFromSummary(summary, type);
    else Write(txtTitle, "Null Data");
}

void R41_PlayerData::PopulateFromDevice(LoginType type)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<XPLevelData> rank = player.RankXpLevelData();
    const std::string& name = NameAmongOthers(player);
    Populate(name, TalentOnDevice(), std::to_string(rank ? rank->mCurrentLevel : 0));
    const bool hasGames = type == LoginType::GPGS && !PlayGamesIdentity::Stored().empty();
    Write(txtTitle, ZQXLocalization::Get(hasGames ? "!!R493_DAT_OVRWRT_CONF_DEVICE_GPGS1" : "!!R411_DAT_OVRWRT_CONF_DEVICE"));
    Write(txtTimePlay, ZQXLocalization::Get("!!R411_DAT_OVRWRT_CONF_WARN_CURRENT"));
}

void R41_PlayerData::PopulateFromSummary(const Value& summary, LoginType type)
{
    m_summaryTalent = TFUtils::LoadInt(summary, "total_talent_score", 0);
    const int level = TFUtils::LoadInt(summary, "level", 0);
    Populate(TFUtils::LoadString(summary, "name", ""), Grouped(m_summaryTalent), Grouped(level));
    const int64_t played = TFUtils::LoadLong(summary, "last_played", -1);
    Write(txtTimePlay, played < 0 ? "" : DayText(DateTime::FromUnixMilliseconds(played).ToLocal()));
    if (const char* title = TitleOf(type)) Write(txtTitle, ZQXLocalization::Get(title));
}

// The device's superstars may arrive after the card was filled.
void R41_PlayerData::OnFrame()
{
    if (!m_isFilled) return;
    m_sinceRefresh += Clock::GameDelta();
    if (m_sinceRefresh <= kRefreshInterval) return;
    m_sinceRefresh = 0;
    if (m_isOnDevice) Write(txtTalent, TalentOnDevice());
    Write(txtTalent2, Grouped(m_summaryTalent));
}

void R41_PlayerData::OnSelected(bool selected)
{
    if (!imgBg) return;
    imgBg->SetSprite(selected ? selectedSprite : unSelectSprite);
    imgBg->SetColor(selected ? selectedColor : unSelectColor);
}
