// Small popups about the faction's boss: what the event is, and why a scout came too late.
#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Uri.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/shards/ShardWelcomePromptController.h"
#include "ui/popups/WebPage.h"
#include "ui/TemplateParts.h"

// Tells in pages how a faction fights its boss.
class ScoutBoss_Tutorial_Popup_Controller_R53 : public ShardWelcomePromptController {
    COMPONENT(ScoutBoss_Tutorial_Popup_Controller_R53, ShardWelcomePromptController)
public:
    void LoadContentText() override;
    void LoadBackgroundImage() override;
    void SetTitle(int) override { Write(title, ZQXLocalization::Get("!!R53_FACTION_BOSS_TITLE")); }
    void OnClickOkButton();
    void OnClickOpenWebButton() { ShowWebPage(MiscParams::Instance().WebPortalFactionProfilePath); }

    Ref<SceneObject> webButton; // to the pages of factions, if there are any
    List<Ref<Image>> listBG;
    List<Ref<Text>> slideTitles, slideContents;
    std::string slideTitleStr, slideContentStr; // keys of texts, with a place for the page's number
};

DESCRIBE(ScoutBoss_Tutorial_Popup_Controller_R53)
{
    TEMPLATE("Prefabs/frontEnd_scoutboss_tutorial_popup_r53");
    FIELDS(listBG, slideTitles, slideContents, slideTitleStr, slideContentStr)
    OPTIONAL_FIELDS(webButton)
    BUTTONS(OnClickOkButton, OnClickOpenWebButton)
}

void ScoutBoss_Tutorial_Popup_Controller_R53::LoadContentText()
{
    Switch(webButton, !MiscParams::Instance().WebPortalFactionProfilePath.empty());
    const auto write = [](const List<Ref<Text>>& labels, const std::string& key) {
        for (int i = 0; i < labels.Count(); ++i) Write(labels[size_t(i)], ZQXLocalization::Get(Format(key, i + 1)));
    };
    write(slideTitles, slideTitleStr);
    write(slideContents, slideContentStr);
}
void ScoutBoss_Tutorial_Popup_Controller_R53::LoadBackgroundImage()
{
    for (int i = 0; i < listBG.Count(); ++i)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(
            "UI/R53/Tutorial/R53_Faction_Boss_FTUE_" + std::to_string(i + 1), listBG[size_t(i)]);
}
void ScoutBoss_Tutorial_Popup_Controller_R53::OnClickOkButton()
{
    Preferences::SetInt("ViewedScoutBossTutorial", 1);
    Back();
}

// Something has changed while the player chose: he reads it, and goes back.
class ScoutMission_Notification_Popup_R53 : public UIScreen {
    COMPONENT(ScoutMission_Notification_Popup_R53, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override
    {
        closeScreenCallback = info->TryGet<Callback<>>("Callback");
        Write(message, info->TryGet<std::string>("Message"));
        return UIScreen::PushRoutine(info);
    }

    Ref<Text> message;
};

DESCRIBE(ScoutMission_Notification_Popup_R53)
{
    TEMPLATE("Prefabs/frontend_scout_mission_notification_popup");
    FIELDS(message)
}
