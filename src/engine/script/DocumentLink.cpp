/*
 * Makes links to a document by copying the one that its script server keeps; without a document or
 * server the link stays empty.
 */
#include "engine/script/DocumentLink.h"

#include "engine/document/CScriptDoc.h"
#include "engine/script/ScriptServer.h"

DocumentLink::DocumentLink(CScriptDoc *document)
{
    if (!document || !document->getScriptServer())
        return;
    ScriptServer &server = *document->getScriptServer();
    // Must come before the copy, or the link could point at the server's earlier document.
    if (server.getDocument() != document)
        server.setDocument(document);
    *this = server.documentLink();
}
