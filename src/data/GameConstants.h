#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

enum class MenuType : int;

// Names, numbers and a few flags that many features share.
class GameConstants {
public:
    // The format of a table is that of the first list with a name that its path contains. The lists are in TableFormats.cpp.
    using FileNames = std::initializer_list<std::string_view>;
    static const FileNames NEW_CSV_FILES_PATH, NEW_JSON_FILES_PATH, PROTOBUF_FILE, FLATBUFFER_FILE;
    static bool IsCsvInitFiles(std::string_view path);
    static bool IsNewJsonInitFiles(std::string_view path);
    static bool IsProtobufFiles(std::string_view path);
    static bool IsFlatbufferFiles(std::string_view path);

    // The template of the screen to which a menu leads; empty for menus without one. The screens tell it: ScreenFacts.h.
    static std::string GetMenuTypeDynamicPrefabs(MenuType menu);

    // Pages on the web, whose addresses are settings.
    static std::string PortalUrl(std::string_view page = {});
    static std::string PlayerProfileUrl(std::string_view playerId);
    static std::string FactionProfileUrl(std::string_view factionId);
    static std::string TermsOfServiceUrl();
    static std::string PrivacyUrl();
    static std::string SupportContactUrl();

    static inline bool ENABLE_INVASION_TEST_MODE = false;
    static inline bool ENABLE_CHANGE_INVASION_DEBUG_TOOL = false;
    static inline bool isReloadingGame = false; // from the start of a reload until the start-up scene is there again
    static inline bool norvaneSDKInited = false;
    static inline bool isPreviousBattleTimeout = false; // the main menu then tells the player why the battle ended
    static inline double battleIdleTime = 0;            // seconds, read together with the flag above
    static constexpr const char* BattleSpeedUpBoostStr = "BattleSpeedUp";

    // Keys of the preferences, of local caches and of the saved profile
    static constexpr const char* DISPLAY_TEAM_SCORE_KEY = "DisplayedLastestScore";
    static constexpr const char* INVASION_END_KEY = "DisplayedInvasionEnd";
    static constexpr const char* FF_OVER_KEY = "ShowFFover";
    static constexpr const char* LastSelectedElementId = "InvasionLastSelectedElementId";
    static constexpr const char* LastSelectedInvasionId = "InvasionLastSelectedInvasionId";
    static constexpr const char* INVASION_ID_KEY = "INVASION_ID_KEY";
    static constexpr const char* InvasionEnergyLastUpdateTime = "InvasionEnergyLastUpdate";
    static constexpr const char* DidResetInvasionId = "DidResetInvasionId";
    static constexpr const char* FTUE_ID_KEY = "LocalFTUEID";
    static constexpr const char* HasPlayedTorvoQuestIntro = "HasPlayedTorvoQuestIntro";
    static constexpr const char* SelectedTorvoQuestKey = "SelectedTorvoQuestKeyR33";
    static constexpr const char* IS_OPEN_VIP_FUNCTION = "IS_OPEN_";
    static constexpr const char* LimitedTimeTourButtonCheck = "LimitedTimeTourButtonCheck";
    static constexpr const char* GauntletBlitzCheck = "GauntletBlitzCheck";
    static constexpr const char* FactionFeudRuleCheck = "FactionFeudRuleCheck";
    static constexpr const char* FactionFeudAutoOpenRulePopupCheck = "FactionFeudAutoOpenRulePopupCheck";
    static constexpr const char* SAVE_VERSUS_PROGRESS = "VersusLeagueSaved";
    static constexpr const char* VERSUS_SHOP_REFRESH_TIME = "VersusShopRefreshTime";
    static constexpr const char* BR_LATEST_UPDATE_TIME = "BR_Latest_Update_Time";
    static constexpr const char* BR_DATA_SIGNATURE = "BR_Data_Signature";
    static constexpr const char* BR_LATEST_GET_DATA_TIME = "BR_Latest_Get_Data_Time";
    static constexpr const char* LOCAL_CACHE_DATA_KEY = "Belt_Rune_Local_Cache";
    static constexpr const char* R39_TUT_SCREEN_KEY = "TutorialTypeR39";
    static constexpr const char* BELT_TUT_DICT_KEY = "BeltRuneTuts";
    static constexpr const char* LEAGUE_LATEST_UPDATE_TIME = "League_Latest_Update_Time";
    static constexpr const char* LEAGUE_LOCAL_CACHE_DATA_KEY = "League_Local_Cache";
    static constexpr const char* PENDING_PURCHASE = "PendingPurchase";
    static constexpr const char* FB_USER_ID_KEY = "FB_USER_ID_KEY";
    static constexpr const char* FB_USER_EMAIL_KEY = "FB_USER_EMAIL_KEY";
    static constexpr const char* NORVANE_SIGN_IN_KEY = "norvane_sign_in_key";
    static constexpr const char* APPLE_SIGN_IN_USER_ID = "apple_sign_in_user_id";
    static constexpr const char* RECOVERY_FLOW_ORDER_KEY = "RECOVERY_FLOW_ORDER";
    static constexpr const char* IS_NOT_NEW_INSTALL_KEY = "IS_NOT_NEW_INSTALL";
    static constexpr const char* NOTIFICATION_FLOW_ORDER_KEY = "NOTIFICATION_FLOW_ORDER_KEY";
    static constexpr const char* NOTI_PROMPT_RESURFACE_TIME = "NOTI_PROMPT_RESURFACE_TIME";
    static constexpr const char* IS_FIRST_SHOW_POPUP_PROMPT_KEY = "IS_FIRST_SHOW_POPUP_PROMPT_KEY";
    static constexpr const char* DAILY_CLAIM_REWARDS_CACHED = "DAILY_CLAIM_REWARDS_CACHED";
    static constexpr const char* DAILY_CLAIM_REWARDS_TIMESTAMP = "DAILY_CLAIM_REWARDS_TIMESTAMP";
    static constexpr const char* PENDING_CLAIM_REWARD = "PENDING_CLAIM_REWARD";
    static constexpr const char* IS_PREVIOUSLY_FROM_FF = "IS_PREVIOUSLY_FROM_FF";
    static constexpr const char* SC_DATA_SIGNATURE = "SC_Data_Signature";
    static constexpr const char* HasPlayedTicketedEventTutorial = "HasPlayedTicketedEventTutorial";
    static constexpr const char* DisableAutoClearWarningR46 = "DisableAutoClearWarningR46";
    static constexpr const char* ViewedStipulationTutorial = "ViewedStipulationTutorial";
    static constexpr const char* ViewedGrandTourRegister = "ViewedGrandTourRegister";
    static constexpr const char* ViewedScoutBossTutorial = "ViewedScoutBossTutorial";
    static constexpr const char* ViewedShardConvertTutorial = "ViewedShardConvertTutorial";
    static constexpr const char* TEST_WITH_R28_USER = "TEST_WITH_R28_USER";

    // Ids and other texts that servers and tables share
    static constexpr const char* SOFT_CURRENCY_ID = "SoftCurrency";
    static constexpr const char* HARD_CURRENCY_ID = "HardCurrency";
    static constexpr const char* VersusCurrencyId = "VSC";
    static constexpr const char* InvasionPointCurrentyId = "InvasionPoint";
    static constexpr const char* InvasionEnergyCurrencyId = "InvasionEnergy";
    static constexpr const char* MOMENT_COIN_ID = "MomentCoin";
    static constexpr const char* BUFF_RUNE_CURRENCY_ID = "BuffRuneCurrency";
    static constexpr const char* SKILL_RUNE_CURRENCY_ID = "SkillRuneCurrency";
    static constexpr const char* BELT_CURRENCY_ID = "StrapCurrency";
    static constexpr const char* LAUREL_POINT_ID = "LaurelPoint";
    static constexpr const char* LEAGUE_DAILYMISSION_POINT_ID = "DailyMissionPoint";
    static constexpr const char* RBE_CURRENCY_ID = "RBE_Currency";
    static constexpr const char* OFFER_CHARGING_SECTION_ID = "Offer_Section_02_Charging";
    static constexpr const char* DEFAULT_BELT_REQUIRE = "default_3_stars";
    static constexpr const char* RUNE_ICON_DEFAULT = "RuneIcon";
    static constexpr const char* NeutralTeamID = "Neutral";
    static constexpr const char* R39_LOC_ITEM_LOCK_BY_FF = "!!R39_ERROR_MSG_DEF_TEAM_LOCKED";
    static constexpr const char* COMMA = ",";
    static constexpr const char* BaseODLUrl_R28 = "UI/R28/";
    static constexpr const char* LOW_PREFIX = "low_";
    static constexpr const char* mHirez_PREFIX = "mhirez_";
    static constexpr const char* GREEN_COLOR_CODE = "#00FF12";
    static constexpr const char* MATCHING_COLOR_CODE = "#ec9e17";
    static constexpr const char* InvasionQuestActiveColor = "#f4a142";
    static constexpr const char* DEEPLINK_ENTRY = "larkspur";
    static constexpr const char* ReturnHomeMenuDeepLink = "larkspur://dat.Action.home_menu_r33";

    // Superstars and posters that the game itself singles out. A "T" marks the copy of a superstar that only tutorials use.
    static constexpr std::string_view TUTORIAL_SUPERSTAR_IDS[] = {
        "SS_2411T", "SS_2681T", "SS_2431T", "SS_2471T", "SS_1321T", "SS_1081T", "SS_301T"};
    static constexpr std::string_view TUTORIAL_POSTER_IDS[] = {"Poster_1411B", "Poster_1331B", "Poster_1541B"};
    static constexpr const char* FIRST_SUPERSTAR_ID = "SS_1321B";

    // Limits and timings
    static constexpr unsigned TESTING_COOLDOWN_TIME = 60;
    static constexpr double TIME_TO_FIRST_RECALL = 90.0;
    static constexpr double TIME_TO_SECOND_RECALL = 300.0;
    static constexpr int SEARCH_TEAM_DEFAULT_EXPECTED_SHORT_LIST_SIZE = 5;
    static constexpr int SEARCH_TEAM_INCREASE_SIZE_PER_REQUEST = 3;
    static constexpr int SEARCH_TEAM_DEFAULT_LAST_TALENT_NOISE = 5;
    static constexpr int MAX_CITY_EACH_TEAM = 15;
    static constexpr int MAX_CITY_NEUTRAL_TEAM = 4;
    static constexpr int MAX_TEAM_IN_FACTION = 4;
    static constexpr int MAX_INVASION_BATTLE_TEAM = 3;
    static constexpr int TEAM_4 = 4;
    static constexpr int INVASION_LOG_TIME_CYCLE = 60;
    static constexpr float QUICK_ACCESS_TIMEOUT = 14.9f;
    static constexpr double orthoZoomBase = 10.0;
    static constexpr double orthoZoomMin = 7.0;
    static constexpr double orthoZoomMax = 45.0;
    static constexpr float orthoZoomSpeed = 0.5f;
    static constexpr float orthoZoomScale = 0.1f;
    static constexpr int MINUTE_MILISECOND = 60000;
    static constexpr int SECOND_MILISECOND = 1000;
    static constexpr int SECONDS_IN_DAY = 86400;
    static constexpr int TUTORIAL_STATE_AMOUNT = 3;
    static constexpr double PAUSING_TIME_SECONDS = 60.0;
    static constexpr int NUMBER_OF_WRESTLERS_REQUIRED_IN_VERSUS = 2;
    static constexpr int VERSUS_SECONDS_COMING = 1209600;
    static constexpr int UNLOCKED_PVP_LEVEL = 5;
    static constexpr int UNLOCKED_GB_LEVEL = 4;
    static constexpr int LIMIT_VERSUS_SAVED = 20;
    static constexpr int NEW_RARITY_AMOUNT = 6;
    static constexpr int PIN_METER_TILE_COUNT_R33 = 22;
    static constexpr double MAX_TIME_TO_GET_SCS_DATA = 600.0;
    static constexpr double MAX_TIME_TO_GET_LEADERBOARD_DATA_R46 = 600.0;
    static constexpr bool IS_BELT_RUNE_DEV_MODE = false;
    static constexpr bool ShowSpeedUpBoostInPreMatch = false;
};
