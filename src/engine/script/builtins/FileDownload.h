#pragma once

#include "engine/script/DocumentLink.h"
#include "platform/io/SaveFile.h"

#include <memory>

// Fetches a file for a script, which hears of it by an event. The file also arrives when the form has closed meanwhile.
class FileDownload
{
public:
    // `name` is what the event tells. An old file of that path goes only when the new one is complete.
    static void start(const QString &address, const QString &path, const QString &name, CScriptDoc *document);

private:
    FileDownload(const QString &path, const QString &name, CScriptDoc *document);
    void end(bool isGood, const QString &error);

    plat::SaveFile m_file;
    QString m_strName;
    DocumentLink m_pDoc;
    int m_nStatus = 0;
    std::shared_ptr<void> m_connection;
};
