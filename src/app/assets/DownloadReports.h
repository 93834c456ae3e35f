#pragma once
#include <string>

// What the downloaders tell the analytics.
namespace DownloadReports {

// Steps of a new player's way into the game.
inline constexpr char ANALYTICS_DOWNLOAD_SIZE_KEY[] = "CalculateDownloadSize";
inline constexpr char ANALYTICS_DOWNLOAD_START_KEY[] = "StartAssetBundleDownload";
inline constexpr char ANALYTICS_DOWNLOAD_COMMON_KEY[] = "StartCommonBundleDownload";
inline constexpr char ANALYTICS_DOWNLOAD_RESOURCE_KEY[] = "StartResourcesBundleDownload";
inline constexpr char ANALYTICS_DOWNLOAD_SCENE_KEY[] = "StartSceneBundleDownload";
inline constexpr char ANALYTICS_DOWNLOAD_DONE_KEY[] = "DoneLoadingStartupBundles";
void ReportFirstStep(const std::string& step);

// Marks in the timing of the start-up.
inline constexpr char REPORT_MANI_START_KEY[] = "MANIFEST_START";
inline constexpr char REPORT_MANI_DONE_KEY[] = "MANIFEST_DONE";
inline constexpr char REPORT_SIZE_ERROR_KEY[] = "BUNDLE SIZE ERROR";
inline constexpr char REPORT_DOWN_READY_KEY[] = "DOWNLOAD_READY";
inline constexpr char REPORT_START_DOWN_KEY[] = "BUNDLE_DL_START";
inline constexpr char REPORT_DOWN_AB_KEY[] = "DOWNLOAD_ASSETBUNDLE";
inline constexpr char REPORT_DISK_FULL_KEY[] = "DISK_FULL";
inline constexpr char REPORT_AB_RETRY_KEY[] = "BUNDLE_RETRY";
void ReportTime(const std::string& label);
void ReportTime(const std::string& label, const std::string& detail); // "label : detail"

// The event that says which of the main bundles were on the device already.
inline constexpr char ANALYTICS_BUNDLE_CACHE_KEY[] = "startup_bundle_cached";

} // namespace DownloadReports
