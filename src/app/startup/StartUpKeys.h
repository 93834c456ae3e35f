#pragma once

// The preferences that start-up, session and sign-in share.
namespace StartUpKeys {

inline constexpr const char* kDeviceId = "lastUserName"; // whoever has it can log in as the player
inline constexpr const char* kFacebookId = "FB_USER_ID_KEY";
inline constexpr const char* kGameCenterId = "GC_USER_ID_KEY"; // this and the next are read by PlayGamesIdentity
inline constexpr const char* kDeclinedGameCenterId = "GC_DECLINED_ID";
inline constexpr const char* kAppleId = "apple_sign_in_user_id";
inline constexpr const char* kNorvaneId = "norvane_sign_in_key";
inline constexpr const char* kUserId = "userIdKey"; // of the last login
inline constexpr const char* kRecoveryFlow = "RECOVERY_FLOW_ORDER";

// These count by being there.
inline constexpr const char* kClickedNewPlayer = "isClickNewPlayer";
inline constexpr const char* kNotNewInstall = "IS_NOT_NEW_INSTALL";

}
