#pragma once

#include <QMap>
#include <QObject>
#include <QUrl>

#include <memory>
#include <optional>

class QWebEngineDownloadRequest;

namespace plat {

class PageView;

// The files that the engine cannot show by itself: it gives up their load, and offers them as downloads a little later.
// PDF files and office documents become pages here, which are no pages of the server that they came from.
class PageDocuments
{
public:
    explicit PageDocuments(PageView &view) : m_view(view) {}
    void loadBegins();
    void loadEnds() { m_broken.reset(); }
    void await(const QString &error); // the engine has given up the load
    void take(QWebEngineDownloadRequest &file);
    QUrl addressOf(const QUrl &page) const;      // of the document that the page shows; else its own
    void drawSheet(const QUrl &page, int sheet); // the page asks for it

private:
    struct Document;
    void show(const std::shared_ptr<Document> &document);
    void showPdf(const std::shared_ptr<Document> &document, const QString &path);
    void showNote(const std::shared_ptr<Document> &document, const QString &text);
    void open(const std::shared_ptr<Document> &document, const QString &html);

    PageView &m_view;
    int m_nLoad = 0;                                   // counts the pages that have begun
    std::optional<QString> m_broken;                   // why the engine gave up a load, which may go on as a download
    QMap<QUrl, std::shared_ptr<Document>> m_documents; // by the address of the page that shows them; Back leads there
    QObject m_context;                                 // ends what still waits, before all else here goes
};

} // namespace plat
