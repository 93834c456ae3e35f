#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class Asset;

// A code's name is the language's name in file names, keys and preferences. N: none.
ENUM(LanguageCode, N, AA, AB, AF, AM, AR, AR_SA, AR_EG, AR_DZ, AR_YE, AR_JO, AR_KW, AR_BH, AR_IQ, AR_MA, AR_LY, AR_OM, AR_SY, AR_LB, AR_AE,
    AR_QA, AS, AY, AZ, BA, BE, BG, BH, BI, BN, BO, BR, CA, CO, CS, CY, DA, DE, DE_AT, DE_LI, DE_CH, DE_LU, DZ, EL, EN, EN_US, EN_AU, EN_NZ,
    EN_ZA, EN_CB, EN_TT, EN_GB, EN_CA, EN_IE, EN_JM, EN_BZ, EO, ES, ES_MX, ES_CR, ES_DO, ES_CO, ES_AR, ES_CL, ES_PY, ES_SV, ES_NI, ES_GT,
    ES_PA, ES_VE, ES_PE, ES_EC, ES_UY, ES_BO, ES_HN, ES_PR, ET, EU, FA, FI, FJ, FO, FR, FR_BE, FR_CH, FR_CA, FR_LU, FY, GA, GD, GL, GN, GU,
    HA, HI, HE, HR, HU, HY, IA, ID, IE, IK, IN, IS, IT, IT_CH, IU, IW, JA, JI, JW, KA, KK, KL, KM, KN, KO, KS, KU, KY, LA, LN, LO, LT, LV,
    MG, MI, MK, ML, MN, MO, MR, MS, MT, MY, NA, NE, NL, NL_BE, NO, OC, OM, OR, PA, PL, PS, PT, PT_BR, QU, RM, RN, RO, RO_MO, RU, RU_MO, RW,
    SA, SD, SG, SH, SI, SK, SL, SM, SN, SO, SQ, SR, SS, ST, SU, SV, SV_FI, SW, TA, TE, TG, TH, TI, TK, TL, TN, TO, TR, TS, TT, TW, UG, UK,
    UR, UZ, VI, VO, WO, XH, YI, YO, ZA, ZH, ZH_TW, ZH_HK, ZH_CN, ZH_SG, ZU)

// Decides the language of the game and holds its texts: the sheets that the game ships or has downloaded, and beside them
// the single texts of the downloaded table. Main thread only.
class Language {
public:
    // The text of a key. One that is missing shows as its key.
    static std::string Get(std::string_view key); // in the first sheet
    static std::string Get(std::string_view key, std::string_view sheetTitle);
    static bool Has(std::string_view key); // in the sheets
    static bool Has(std::string_view key, std::string_view sheetTitle);
    // The current language's version of an asset, such as "Languages/Assets/DE/name", or none.
    static Ptr<Asset> GetAsset(std::string_view className, std::string_view name);

    // A number that NumberText has written, such as "1,234.5", as the current language writes it.
    static std::string WriteNumber(std::string number);

    static LanguageCode CurrentLanguage();
    static const List<std::string>& GetLanguages(); // the names of those for which the game ships a sheet
    static void LoadAvailableLanguages();

    // The language that every switch goes to, whichever one it was asked for.
    static LanguageCode GetDeviceLanguageCache();
    static void SetDeviceLanguageCache(LanguageCode code);
    // False when the game has no such language.
    static bool SwitchLanguage(LanguageCode code);
    static bool SwitchLanguage(std::string_view name);
    static void ReloadLanguage(); // after new texts have been downloaded
    static void FollowSettings(); // after the tables have come, which may allow another one

    static LanguageCode GetSystemLang();
    static std::string GetLocaleForPushNotify(); // "de_DE"

    // Forgets everything; the next use decides anew, as at the start of the program. For tests.
    static void Restart();
};
