#include "app/startup/R41_PlayerData.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/XPTableData.h"

DESCRIBE(R41_PlayerData) { FIELDS(txtTalent, txtLevel, txtLevelOnIcon, txtName, txtTitle, txtTimePlay, imgBg, selectedSprite, unSelectSprite) }

using LoginType = SQServer::LoginType;

static const char* TitleOf(LoginType type)
{
    const bool isOther = SpindleStartUpScene::Instance()->IsCheckIDGameCenter;
    switch (type) {
    case LoginType::FACEBOOK: return "!!R411_DAT_OVRWRT_CONF_FB";
    case LoginType::APPLE: return "!!R411_DAT_OVRWRT_CONF_IOS";
    case LoginType::GC: return isOther ? "!!R493_DAT_OVRWRT_CONF_DEVICE_GC2" : "!!R493_DAT_OVRWRT_CONF_GC";
    case LoginType::GPGS: return isOther ? "!!R493_DAT_OVRWRT_CONF_DEVICE_GPGS2" : "!!R493_DAT_OVRWRT_CONF_GPGS";
    case LoginType::NORVANEID: return "!!R505_DAT_OVRWRT_CONF_NORVANE";
    default: return "";
    }
}

static void Write(const Ref<Text>& label, const std::string& text)
{
    if (label) label->SetText(text);
}

void R41_PlayerData::Populate(const std::string& name, int talent, int level)
{
    Write(txtName, Text::Literal(name));
    Write(txtTalent, std::to_string(talent));
    Write(txtLevelOnIcon, std::to_string(level));
    Write(txtLevel, ZQXLocalization::Get("!!R411_DAT_OVRWRT_CONF_LVL") + std::to_string(level));
}

void R41_PlayerData::PopulatePlayerData(bool onDevice, const Value& summary, LoginType type)
{
    if (onDevice) {
        const Ptr<XPLevelData> rank = PlayerInfoScript::Player().RankXpLevelData();
        Populate(PlayerInfoScript::Player().MultiplayerPlayerName, PlayerInfoScript::Resources().GetTotalTalentOfAllWrestlers(), rank ? rank->mCurrentLevel : 0);
        const bool hasGames = type == LoginType::GPGS && !Preferences::GetText("GC_USER_ID_KEY").empty();
        Write(txtTitle, ZQXLocalization::Get(hasGames ? "!!R493_DAT_OVRWRT_CONF_DEVICE_GPGS1" : "!!R411_DAT_OVRWRT_CONF_DEVICE"));
        return Write(txtTimePlay, ZQXLocalization::Get("!!R411_DAT_OVRWRT_CONF_WARN_CURRENT"));
    }
    if (!summary.IsMap()) return;
    Populate(TFUtils::LoadString(summary, "name", ""), TFUtils::LoadInt(summary, "total_talent_score", 0), TFUtils::LoadInt(summary, "level", 0));
    const int64_t played = TFUtils::LoadLong(summary, "last_played", -1);
    Write(txtTimePlay, played < 0 ? "" : DateTime::FromUnixMilliseconds(played).ToLocal().ToText("MM/dd/yyyy"));
    if (const std::string title = TitleOf(type); !title.empty()) Write(txtTitle, ZQXLocalization::Get(title));
}

void R41_PlayerData::OnSelected(bool selected)
{
    if (imgBg) imgBg->SetSprite(selected ? selectedSprite : unSelectSprite);
}
