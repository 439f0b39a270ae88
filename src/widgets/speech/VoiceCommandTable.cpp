#include "widgets/speech/VoiceCommandTable.h"

#include "foundation/archive/CArchiveX.h"

void VoiceCommandTable::serialize(CArchiveX &archive)
{
    for (int count = archive.toCount(); count > 0 && !archive.atEnd(); --count) {
        VoiceCommand command;
        command.m_strSubjectText = archive.toStringX();
        command.m_strVerbText = archive.toStringX();
        archive.toStringX(); // the target's text, unused
        command.m_strCommandText = archive.toStringX();
        m_listvoiceCommand << command;
    }
}

QString VoiceCommandTable::commandFor(const QString &text) const
{
    const auto isSaid = [&text](const QString &word) { return !word.isEmpty() && text.contains(word); };
    QString chosen;
    for (const VoiceCommand &command : m_listvoiceCommand) {
        if (isSaid(command.m_strSubjectText) || isSaid(command.m_strVerbText))
            chosen = command.m_strCommandText;
    }
    return chosen;
}
