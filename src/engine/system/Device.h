#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"

#include <string>

// By number, as the tables of the game's languages count them.
ENUM(SystemLanguage, Afrikaans = 0, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English, Estonian,
    Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian,
    Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian,
    Vietnamese, ChineseSimplified, ChineseTraditional, Unknown)

ENUM(Reachability, None = 0, Mobile, LocalNetwork)

// What the device says about itself. These values are those of an invented phone, which tests count on; a started game
// has those of the machine.
struct DeviceFacts {
    RECORD(DeviceFacts)
    std::string model = "Larkspur Phone";
    std::string name = "Test Phone";
    std::string uniqueId = "00000000000000000000000000000000";
    // Versions are cut out of this text, so it has the form of a phone's on every system.
    std::string operatingSystem = "Android OS 11 / API-30 (LARKSPUR)";
    SystemLanguage language = SystemLanguage::English;
    std::string region = "US";
    Reachability reachability = Reachability::LocalNetwork;

    std::string processor = "Larkspur 1";
    int processorCount = 8;
    int processorMegahertz = 2000;
    int memory = 8192; // MB, as all memory here
    float battery = 1; // 0 to 1; -1 when there is none

    std::string graphicsDevice = "Larkspur Graphics";
    std::string graphicsVendor = "Larkspur";
    int graphicsVendorId = 0;
    int graphicsDeviceId = 0;
    int graphicsMemory = 2048;
    int graphicsShaderLevel = 45;
    int largestTexture = 4096;
    float dotsPerInch = 160;
    int displaySide = 1080; // pixels of the display's shorter side, however small the window is

    std::string appVersion = "1.0.0";
    std::string appBuild = "1";
    std::string package = "com.larkspur.game";
};

ENUM(LoadingPriority, Low = 0, BelowNormal, Normal = 2, High = 4)

// What the game asks of the device for its own running.
struct DeviceSettings {
    int targetFrameRate = 60; // 0: as many frames as possible
    int verticalSync = 1;     // screen refreshes a frame waits for; 0: none
    int quality = 2;
    int uploadTimeSlice = 2;   // ms a frame
    int uploadBufferSize = 16; // MB
    int sleepTimeout = 30;     // s without a touch until the screen goes dark; -1: never
    LoadingPriority loadingPriority = LoadingPriority::Normal;
};

// The machine that the game runs on: its facts, its screen, the browser, links from outside and system alerts.
class Device {
public:
    static DeviceFacts& Facts();
    static DeviceSettings& Settings();
    static int ScreenWidth();
    static int ScreenHeight();
    static Rect SafeArea(); // pixels from the bottom left that no notch covers
    static const List<std::string>& CommandLine();
    // An id of this installation for one purpose: invented when it is first asked for, then always the same.
    static std::string GetId(std::string_view purpose);

    // In the player's browser; http and https only. False when it was not opened.
    static bool OpenUrl(std::string_view address);
    static void Vibrate();

    // An address of the game was opened from outside. The event runs in the next frame.
    static void OpenLink(std::string_view address);
    static Event<std::string> onLink;

    // The alert of the system, for when the game's own popups cannot be shown. The answer reaches every listener in a later
    // frame. Without a window nobody can answer: the first button counts as pressed after a second.
    static void ShowAlert(std::string_view title, std::string_view text, const List<std::string>& buttons);
    static Event<std::string> onAlertButton; // the text of the button
    static Event<> onAlertCancelled;
    static void ShowProgress(std::string_view text);
    static void HideProgress();

    // For the start of the program and for tests.
    static void ReadMachine(const List<std::string>& commandLine);
    // Keeps an eye on the machine's network interfaces. Where `staysReachable` says so, as for a server on this machine, none is needed.
    static void WatchNetwork(bool (*staysReachable)());
    static void Reset(); // the invented phone again
};
