#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"

#include <optional>

class SceneObject;
enum class GemType : int;
struct Vector2;
struct Vector3;
template <class T>
class Ref;

// Small services that every part of the game uses: fields of server messages and saved data, server time, files.
//
// The getters read a map. Without a default they throw a ValueError when the key is absent or its value does not convert;
// null reads as 0, also where there is a default. A "nothing" text is an empty optional, or a null string_view.
class TFUtils {
public:
    // ---- Fields: whole numbers. LoadInt rounds halves up, LoadLong and the unsigned ones to the even neighbour.
    static int LoadInt(const Value& d, std::string_view key);
    static int LoadInt(const Value& d, std::string_view key, int defaultValue);
    static int LoadInt(std::string_view val, int defaultValue); // nothing is 0; the default takes no part
    static std::optional<int> TryLoadInt(const Value& d, std::string_view key);
    static std::optional<int> TryLoadNullableInt(const Value& d, std::string_view key); // never fails
    static std::optional<int> LoadNullableInt(const Value& d, std::string_view key);    // only an int32, or null
    static bool LoadBoolAsInt(const Value& d, std::string_view key);
    static bool LoadBoolAsInt(const Value& d, std::string_view key, int defaultValue);
    static uint32_t LoadUint(const Value& d, std::string_view key);
    static uint32_t LoadUint(const Value& d, std::string_view key, uint32_t defaultValue);
    static std::optional<uint32_t> TryLoadUint(const Value& d, std::string_view key);
    static std::optional<uint32_t> LoadNullableUInt(const Value& d, std::string_view key);
    static std::optional<uint32_t> TryLoadNullableUInt(const Value& d, std::string_view key);
    static int64_t LoadLong(const Value& d, std::string_view key, int64_t defaultValue = 0);
    static uint64_t LoadULong(const Value& d, std::string_view key, uint64_t defaultValue); // never fails
    static int16_t LoadShort(const Value& d, std::string_view key);
    static int16_t LoadShort(const Value& d, std::string_view key, int16_t defaultValue); // fails when it does not convert
    static std::optional<int16_t> TryLoadShort(const Value& d, std::string_view key);

    // ---- Fields: real numbers and bools.
    static float LoadFloat(const Value& d, std::string_view key);
    static float LoadFloat(const Value& d, std::string_view key, float defaultValue);
    static float LoadFloat(std::string_view val, float defaultValue);                       // nothing is 0, an empty text the default
    static std::optional<float> TryLoadFloat(const Value& d, std::string_view key);         // only a double
    static std::optional<float> TryLoadNullableFloat(const Value& d, std::string_view key); // never fails
    static bool LoadBool(const Value& d, std::string_view key, bool defaultValue);
    static bool LoadBool(std::string_view val, bool defaultValue); // true for "true" alone
    static std::optional<bool> LoadNullableBool(const Value& d, std::string_view key);
    static std::optional<bool> TryLoadNullableBool(const Value& d, std::string_view key);

    // ---- Fields: texts. With `checkType` a value of another kind counts as nothing, without it fails.
    static std::string LoadString(const Value& d, std::string_view key); // null is empty
    static std::string LoadString(const Value& d, std::string_view key, std::string_view defaultValue, bool checkType = false);
    static std::string LoadString(const std::optional<std::string>& val, std::string_view defaultValue);
    static std::optional<std::string> TryLoadString(const Value& d, std::string_view key, bool checkType = false);
    static bool TryLoadString(const Value& d, std::string_view key, std::optional<std::string>& output);
    static std::optional<std::string> LoadNullableString(const Value& d, std::string_view key);
    static std::string LoadLocalizedString(const Value& d, std::string_view key);
    static std::string LoadLocalizedString(const Value& d, std::string_view key, std::string_view defaultValue);
    static std::string LoadLocalizedString(const std::optional<std::string>& key, std::string_view defaultValue);
    static std::string TryLoadLocalizedString(const Value& d, std::string_view key);

    // ---- Fields: maps, lists and vectors. Maps and lists are those of the message itself; a null Value stands for nothing.
    static Value LoadDict(const Value& d, std::string_view key);
    static Value TryLoadDict(const Value& d, std::string_view key);
    static Value LoadList(const Value& d, std::string_view key);
    static Value TryLoadList(const Value& d, std::string_view key);
    // Each element converted to T: bool, int, int64_t, float, double or std::string.
    template <class T>
    static List<T> LoadList(const Value& d, std::string_view key)
    {
        return ToListOf<T>(d[key]);
    }
    template <class T>
    static std::optional<List<T>> TryLoadList(const Value& d, std::string_view key)
    {
        return d.Contains(key) ? std::optional(ToListOf<T>(d[key])) : std::nullopt;
    }
    // A text of pieces; an empty text gives an empty list.
    template <class T>
    static List<T> LoadList(std::string_view text, char separator)
    {
        return ToListOf<T>(Pieces(text, separator));
    }
    static Vector2 LoadVector2(const Value& d, std::string_view key, float defaultValue = 0);
    static Vector3 LoadVector3(const Value& d, std::string_view key, float defaultValue = 0);
    static void SaveVector3(const Vector3& vector, const Value& d, std::string_view key);

    // The value as it is. A number needs one of just its kind; std::optional<bool> and std::optional<int> also take null.
    template <class T>
    static T AssertCast(const Value& d, std::string_view key);
    static void AssertKeyExists(const Value& d, std::string_view key) {}

    // ---- Numbers in texts; 0 or false when they do not parse.
    static int GetIntValue(std::string_view str);
    static uint32_t GetUIntValue(std::string_view str);
    static float GetFloatValue(std::string_view str);
    static bool GetBoolValue(std::string_view str);

    // ---- Copies that share the elements. A dictionary is a ValueMap or a Map.
    template <class T>
    static List<T> CloneList(const List<T>& list)
    {
        return list;
    }
    // A list of Ptr or Ref as one of a derived class; an element of another class throws InvalidConversion.
    template <class U, class L>
    static auto CloneAndCastList(const L& list)
    {
        List<decltype(As<U>(list[0]))> casts;
        for (const auto& element : list) {
            casts.Add(As<U>(element));
            if (element && !casts.back()) throw InvalidConversion("an element of another class");
        }
        return casts;
    }
    template <class D>
    static D CloneDictionary(const D& source)
    {
        return source;
    }
    template <class D>
    static void CloneDictionaryInPlace(const D& source, D& dest)
    {
        dest = source;
    }
    // Throws ArgumentError at the first key that `dest` has already; what was copied before stays.
    template <class D>
    static D& ConcatenateDictionaryInPlace(D& dest, const D& source)
    {
        for (const auto& [key, value] : source) {
            if (dest.Contains(key)) throw ArgumentError("Destination dictionary already contains key " + TextOf(key));
            dest.Set(key, value);
        }
        return dest;
    }

    // ---- For a person who looks for a fault.
    static std::string DebugDictToString(const Value& d) { return "[Dictionary Debug View]\n" + PrintDict(d, ""); }
    static std::string DebugListToString(const Value& l) { return "[List Debug View]\n" + PrintList(l, ""); }
    static std::string PrintDict(const Value& d, const std::string& lead);
    static std::string PrintList(const Value& l, const std::string& lead);
    static std::string PrintGenericValue(const Value& v, const std::string& lead);

    // ---- Clocks of the servers: the device's own, and how far each server is from it.
    static void UpdateServerTime(const DateTime& serverTime);
    static void UpdateBattleServerTime(int timeData);
    static DateTime ServerTimeUtc();
    static DateTime BattleServerTimeUtc();
    static DateTime ServerTimePST(); // always 8 hours behind UTC
    static DateTime ConvertTimeToPST(const DateTime& dateTime) { return dateTime.AddHours(-8); }
    static bool IsServerTimeValid() { return true; }
    static DateTime ServerTimeNextDate(WeekDay day, int hour, int minute); // the start of the next such day
    static float MyTime(bool setTime);                                     // a stopwatch

    static const DateTime EPOCH;
    static int EpochTime() { return EpochTime(ServerTimeUtc()); }
    static int EpochTime(const DateTime& dt);
    static uint32_t EpochTimeUint() { return EpochTimeUint(ServerTimeUtc()); }
    static uint32_t EpochTimeUint(const DateTime& dt) { return uint32_t(dt.ToUnix()); }
    static int64_t EpochTimeMillis() { return UTCToEpochTimeMillis(ServerTimeUtc()); }
    static int64_t UTCToEpochTimeMillis(const DateTime& timeUTC) { return timeUTC.ToUnixMilliseconds(); }
    static DateTime EpochTimeMillisToUTC(int64_t milliSecs); // the smallest date when there is no such one
    static DateTime EpochToDateTime(int64_t seconds) { return DateTime::FromUnix(seconds); }
    static DateTime ServerTimestamp(double timestamp); // milliseconds

    // A text that does not parse throws FormatError.
    static DateTime ParseDateTime(std::string_view value, std::string_view format = {});
    static DateTime ParseDateTimeWithInvariantCulture(std::string_view value) { return DateTime::Parse(value); }
    static DateTime ParseDateTimeExactWithInvariantCulture(std::string_view value, std::string_view format)
    {
        return DateTime::ParseExact(value, format);
    }
    static std::string DurationToString(int duration); // "1h 5m"

    // ---- Device.
    static void Init();
    static const std::string& GetDeviceName();
    static bool AmazonDevice;
    static int getSDKInt();
    static int GetIOSInt() { return 0; }
    static std::string GetiOSDeviceTypeString() { return "Unknown"; }
    static void SavePlayerPrefs(); // once at the end of the frame, however often it is asked for

    // ---- Packed bytes; damaged ones throw a ValueError.
    static std::string Zip(std::string_view str);
    static std::string UnzipToBytes(std::string_view input);
    static std::string Unzip(std::string_view input) { return UnzipToBytes(input); }
    static std::string ZlibUncompressFromBase64(std::string_view base64);
    static Value ZlibUncompress(std::string_view base64); // the map in it; null gives an empty one

    // ---- Files; the file system's refusals throw FileError.
    static std::string GetPersistentAssetsPath();
    static std::string GetStreamingAssetsPath();
    static std::string GetStreamingAssetsFile(std::string_view fileName);
    static std::string GetStreamingAssetsSubfolder(std::string_view path) { return GetStreamingAssetsFile(path); }
    static std::string GetStreamingAssetsFileInDirectory(std::string_view path, std::string_view filename);
    static std::string GetJsonFileContent(std::string_view filename);
    static std::string GetJsonLocalContent(const std::string& fullPath);
    static std::optional<std::string> GetJsonFileContentByte(std::string_view filename);
    static std::string GetAndroidFileContents(const std::string& filePath); // also from an address of the web; for worker threads
    static std::string getJsonTextFromWWW(const std::string& filePath) { return GetAndroidFileContents(filePath); }
    static std::string GetAndroidFileContentsByte(const std::string& filePath) { return GetAndroidFileContents(filePath); }
    // Built-in files, replaced by downloaded ones of the same relative path.
    static List<std::string> GetFilesInPath(std::string_view path, std::string_view searchPattern);
    static void TruncateFile(const std::string& filePath);
    static void DeleteFile(const std::string& filePath);
    static void DeleteFolder(const std::string& folderPath);
    static void WriteFile(const std::string& filename, std::string_view data);
    static void WriteData(const std::string& filename, std::string_view data) { WriteFile(filename, data); }
    static std::string ReadFile(const std::string& filename);
    static std::string ReadData(const std::string& filename) { return ReadFile(filename); }
    static void SetiOSNoBackupFlagRecursively(std::string_view dir) {}

    // ---- Texts for players.
    static std::string GetShortText(const std::string& text, int length);
    static bool IsASCII(std::string_view value);
    static bool IsLetterOrDigit(std::string_view value);
    static std::string ConvertLongToStringWithComma(int64_t number);
    static std::string FormatBytes(int64_t bytes);
    static int BoolToInt(bool myBool) { return myBool; }
    static int KontagentCurrencyLevelIndex(int kRange);
    static std::string SBGApplyTierColorToString(std::string_view text, int tier);
    static std::string GetGemTextColor(GemType gemType, const std::string& displayName);
    static int GetGemTypeIndex(GemType gem);

    // ---- Heights in the flag screens.
    static constexpr float topSlotHeight = 40, topFlagHeight = 40, bottomFlagHeight = 40, mainFlagHeight = 160, bonusHeight = 40;
    static float CalculateSlotHeight(float flagHeight) { return topSlotHeight + flagHeight; }
    static float CalculateFlagHeight(float bonusHeight);

    // ---- Objects.
    static Ref<SceneObject> FindObjectInHierarchy(const Ref<SceneObject>& root, std::string_view name);
    static Ref<SceneObject> FindParentObjectInHierarchy(const Ref<SceneObject>& root, std::string_view name); // never the top-level one
    static void PlayMovie(std::string_view movie) {}                                                          // there are none
    static void FixBugOverflowOnLowHD(const Ref<SceneObject>& parent);

    // ---- Memory, assertions, and log calls that write nothing.
    static int64_t GetCurrentMemoryUsage(bool value = false);
    [[noreturn]] static void UnexpectedEntry();
    static void Assert(bool condition, std::string_view message);
    static void LogCurrentMemoryUsage(const auto&...) {}
    static void LogError(const auto&...) {}
    static void LogWarning(const auto&...) {}
    static void MyLog(const auto&...) {}
    static void MyLogError(const auto&...) {}
    static void MyLogWarning(const auto&...) {}
    static void DebugLog(const auto&...) {}
    static void ErrorLog(const auto&...) {}
    static void WarningLog(const auto&...) {}
    static void LogFormat(const auto&...) {}
    static void LogWarningFormat(const auto&...) {}
    static void DebugDict(const auto&...) {}

private:
    template <class T>
    static List<T> ToListOf(const Value& list)
    {
        List<T> result;
        for (const Value& item : list.List()) {
            if (item.IsNull() && !std::is_same_v<T, std::string>) throw NullInput("null in a list of numbers");
            result.push_back(item.To<T>());
        }
        return result;
    }
    static Value Pieces(std::string_view text, char separator);
    static std::string TextOf(const Value& key) { return key.To<std::string>(); }
};
