#include "app/startup/ZipDownload.h"

#include "app/assets/ZQXWWWManager.h"
#include "app/startup/StartUpPopups.h"
#include "engine/core/readers/Zip.h"
#include "engine/net/FileDownload.h"
#include "engine/system/Files.h"
#include "net/SpindleNetworkManager.h"

namespace {

// Empties the pointer when its scope ends, and aborts the transfer if it is still running then.
class AbortOnExit {
public:
    explicit AbortOnExit(Ptr<FileDownload>& download) : m_download(download) {}
    AbortOnExit(const AbortOnExit&) = delete;
    ~AbortOnExit()
    {
        const Ptr<FileDownload> download = std::exchange(m_download, nullptr);
        if (download && !download->IsDone()) download->Abort();
    }

private:
    Ptr<FileDownload>& m_download;
};

}

Routine ZipDownload::SaveAs(std::string file)
{
    if (!m_url.starts_with("http://") && !m_url.starts_with("https://")) throw std::runtime_error("the address of a zip is no web address");

    uint64_t mostBytes = 0;
    while (true) {
        const AbortOnExit guard(m_attempt);
        m_attempt = New<FileDownload>(m_url, file, m_etag);
        m_attempt->SetCheck(ZipArchive::IsWhole);
        const Ptr<ZQXWWWManager::WWWInfo> request = ZQXWWWManager::Instance()->RegisterWWW(m_attempt);
        co_await ZQXWWWManager::WaitForWWWCoroutine(request);
        if (request->HasAnswer()) co_return;

        if (m_attempt->IsDiskFull()) throw DiskFull(request->Error());
        if (m_attempt->FileErrorCode()) throw FileError(request->Error());
        if (m_attempt->BytesOnDisk() <= mostBytes) {
            if (m_attempt->Status() == 0) throw NoReply(request->Error(), /*wasSent=*/true);
            throw std::runtime_error(request->Error());
        }
        mostBytes = m_attempt->BytesOnDisk();
        m_earlierProgress = m_attempt->Progress();
    }
}

double ZipDownload::GetMegabytes() const { return double(m_attempt->BytesOnDisk()) / (1 << 20); }

// A resumed transfer knows the size of the whole file only when its reply begins.
float ZipDownload::GetProgress() const { return m_attempt->Status() == 0 ? m_earlierProgress : m_attempt->Progress(); }
