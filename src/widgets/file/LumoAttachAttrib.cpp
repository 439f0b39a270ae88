#include "widgets/file/LumoAttachAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LumoAttachAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    if (archive.getVersion("__CLumoAttachAttrib") >= 101)
        m_strSaveDirectory = archive.toStringX();
}
