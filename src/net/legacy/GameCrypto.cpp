/*
 * Saves text masked with one phrase out of a list and reads it back. The index of the phrase lies
 * swizzled in the preferences, where saving puts it and Decrypt looks it up.
 */
#include "net/legacy/GameCrypto.h"

#include "engine/core/Random.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "net/legacy/SwizzleCrypto.h"
#include "net/SQSettings.h"
#include "net/XorCrypto.h"

static constexpr const char* PlayerPrefsIndexKey = "BattleTeamInstance"; // named so as not to catch the eye

static const std::string& MaskOf(int hiddenIndex)
{
    // Undoes the Encrypt of ChooseMask. The cast back to unsigned restores values that became
    // negative as an int.
    return SQSettings::SAVE_MASKS()[SwizzleCrypto(SQSettings::SWIZZLE_BYTEMAP()).DecryptByte(uint32_t(hiddenIndex))];
}

static int ChooseMask()
{
    // As a byte, the index can reach no more than 256 masks.
    const auto index = uint8_t(Random::Below(SQSettings::SAVE_MASKS().Count()));
    return int(SwizzleCrypto(SQSettings::SWIZZLE_BYTEMAP()).Encrypt(index));
}

std::string GameCrypto::GetMask() { return Preferences::Has(PlayerPrefsIndexKey) ? MaskOf(Preferences::GetInt(PlayerPrefsIndexKey)) : ""; }

void GameCrypto::EncryptAndSave(const std::string& file, const std::string& contents, bool forceNewKey)
{
    const int hiddenIndex = forceNewKey || !Preferences::Has(PlayerPrefsIndexKey) ? ChooseMask() : Preferences::GetInt(PlayerPrefsIndexKey);
    Files::Write(file, XorCrypto(MaskOf(hiddenIndex)).Encrypt(contents));
    // Stored after the file: should the write throw, the preferences still name the former mask.
    Preferences::SetInt(PlayerPrefsIndexKey, hiddenIndex);
    Preferences::Save();
}

std::string GameCrypto::Decrypt(const std::string& contents)
{
    // Without a stored index the contents count as unmasked and come back unchanged.
    return Preferences::Has(PlayerPrefsIndexKey) ? XorCrypto(GetMask()).Decrypt(contents) : contents;
}
