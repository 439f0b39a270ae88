#include "platform/web/PageDocuments.h"

#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/web/OfficeDocument.h"
#include "platform/web/PageView.h"
#include "platform/web/PdfPages.h"

#include <QFileInfo>
#include <QMimeDatabase>
#include <QTemporaryDir>
#include <QTimer>
#include <QWebEngineDownloadRequest>

namespace plat {

namespace {

// The ending of a document that can be shown; "": the file is none.
QString endingOf(const QWebEngineDownloadRequest &file)
{
    const QString name = QMimeDatabase().mimeTypeForName(file.mimeType()).preferredSuffix();
    for (const QString &ending : {name, QFileInfo(file.suggestedFileName()).suffix().toLower()}) {
        if (ending == "pdf" || OfficeDocument::endings().contains(ending))
            return ending;
    }
    return "";
}

} // namespace

struct PageDocuments::Document
{
    QUrl address() const { return QUrl::fromLocalFile(folder.path() + '/'); } // of the page that shows it

    QTemporaryDir folder{Device::temporary() + "/document-XXXXXX"};
    QString file; // in that folder
    QUrl origin;
    std::unique_ptr<PdfPages> pages;
};

void PageDocuments::loadBegins()
{
    ++m_nLoad;
    m_broken.reset();
}

void PageDocuments::await(const QString &error)
{
    constexpr int patience = 2000;
    m_broken = error;
    QTimer::singleShot(patience, &m_context, [this, load = m_nLoad] {
        if (load != m_nLoad || !m_broken)
            return;
        const QString error = *m_broken; // a copy, since the end of the load clears m_broken
        m_view.ended(error);
    });
}

void PageDocuments::take(QWebEngineDownloadRequest &file)
{
    if (!m_broken)
        return; // the download of a frame, or of a link that saves a file
    const QString error = *m_broken;
    m_broken.reset(); // the load goes on
    const QString ending = endingOf(file);
    if (ending.isEmpty()) {
        m_view.ended(error);
        return;
    }
    const auto document = std::make_shared<Document>();
    document->file = "document." + ending;
    document->origin = file.url();
    file.setDownloadDirectory(document->folder.path());
    file.setDownloadFileName(document->file);
    const auto finished = [this, &file, document, load = m_nLoad] {
        if (load != m_nLoad || file.state() == QWebEngineDownloadRequest::DownloadCancelled)
            return; // the user has gone on, or the view is on its way out
        if (file.state() == QWebEngineDownloadRequest::DownloadCompleted)
            show(document);
        else
            m_view.ended(file.interruptReasonString());
    };
    QObject::connect(&file, &QWebEngineDownloadRequest::isFinishedChanged, &m_context, finished);
    QObject::connect(&file, &QWebEngineDownloadRequest::isFinishedChanged, &file, &QObject::deleteLater);
    QObject::connect(&m_context, &QObject::destroyed, &file, &QWebEngineDownloadRequest::cancel);
    QObject::connect(&file, &QWebEngineDownloadRequest::receivedBytesChanged, &m_context, [this, &file] {
        if (file.receivedBytes() <= Net::mostInPieces)
            return;
        file.cancel();
        m_view.ended("The document is too long");
    });
    file.accept();
}

QUrl PageDocuments::addressOf(const QUrl &page) const
{
    const std::shared_ptr<Document> document = m_documents.value(page);
    return document ? document->origin : page;
}

// A page gets the sheets of its own document alone.
void PageDocuments::drawSheet(const QUrl &page, int sheet)
{
    const std::shared_ptr<Document> document = m_documents.value(page);
    if (document && document->pages)
        m_view.run(document->pages->scriptFor(sheet, qMax(1, 2 * int(m_view.bounds().width()))), {});
}

void PageDocuments::show(const std::shared_ptr<Document> &document)
{
    const QString path = document->folder.filePath(document->file);
    const QStringList missing = OfficeDocument::missingPrograms();
    if (path.endsWith(".pdf")) {
        showPdf(document, path);
    } else if (!missing.isEmpty()) {
        showNote(document, Bundle::text("No Office").arg(missing.join(", ")));
    } else {
        OfficeDocument::convert(path, &m_context, [this, document, load = m_nLoad](const QString &pdf) {
            if (load == m_nLoad)
                showPdf(document, pdf);
        });
    }
}

void PageDocuments::showPdf(const std::shared_ptr<Document> &document, const QString &path)
{
    document->pages = PdfPages::open(path);
    if (document->pages)
        open(document, document->pages->html());
    else
        showNote(document, Bundle::text("Unreadable File"));
}

void PageDocuments::showNote(const std::shared_ptr<Document> &document, const QString &text)
{
    open(document,
         "<!doctype html><body style='margin: 35vh 24px; text-align: center; color: #555'>" + text.toHtmlEscaped());
}

void PageDocuments::open(const std::shared_ptr<Document> &document, const QString &html)
{
    m_documents[document->address()] = document;
    m_view.openText(html, document->address());
}

} // namespace plat
