#include "app/assets/DownloadReports.h"

#include "analytics/LKAnalyticsManager.h"

void DownloadReports::ReportFirstStep(const std::string& step)
{
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackFirstStepFTUE(step);
}

void DownloadReports::ReportTime(const std::string& label) { LKAnalyticsManager::ReportStartupTime(label); }
void DownloadReports::ReportTime(const std::string& label, const std::string& detail) { ReportTime(label + " : " + detail); }
