#include "app/assets/DownloadReports.h"

#include "app/startup/StartUpReports.h"

void DownloadReports::ReportFirstStep(const std::string& step) { LKAnalyticsManager::TrackFirstStepFTUE(step); }

void DownloadReports::ReportTime(const std::string& label) { LKAnalyticsManager::ReportStartupTime(label); }
void DownloadReports::ReportTime(const std::string& label, const std::string& detail) { ReportTime(label + " : " + detail); }
