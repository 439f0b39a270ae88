#pragma once

#include "foundation/text/PageTemplate.h"

#include <QByteArray>

// Turns a web archive into a page and its pictures, which it writes beside the archive. It knows parts in Base64 alone.
class MhtParser
{
public:
    void parsingMhtFile(const QString &path);                 // nothing happens without that file
    const QString &htmlPath() const { return m_strHtmlPath; } // of the page, once it is written

private:
    void parsingMhtData(const QByteArray &bytes);
    void parsingContent(QByteArrayView part);
    void makeImage(QByteArray base64, const QString &location);
    void makeHtml();

    QString m_strHtmlText;
    QString m_strHtmlPath; // at first the folder, with its "/"
    QString m_fileName;
    PageTemplate::Values m_saImageFile; // by the location that the page names
};
