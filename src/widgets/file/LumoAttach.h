#pragma once

#include "engine/roles/StructDataWidgets.h"
#include "engine/widget/ScriptMember.h"
#include "widgets/file/FileField.h"

class LumoAttachDialogView;

// One file that is attached to the record: picked from the app's folder, set by a script or downloaded. The record keeps
// its bytes alone; in a list those of each row. Other families reach them through recordFile(), and the name through
// StructDataFile.
class LumoAttach : public FileField, public StructDataFile
{
    STORED_CLASS(LumoAttach, FileField)
public:
    ~LumoAttach() override;

    QByteArray fileData() const { return m_value.bytes(); } // empty: nothing is attached
    void setFileData(const QByteArray &bytes) override;     // a file with a name gets a copy in the save folder
    QString fileName() const override;
    void setFileName(const QString &name) override;
    RecordFile recordFile() const override;

    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void initControl() override;
    void loadEnding() override;
    bool saveEnding(int result) override { return m_value.save(result); }
    void closeAtom() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    struct Notes // what the widget keeps beside the bytes
    {
        QString name = "";
        QString path = ""; // from which the user picked the file
        int size = 0;      // as scripts set it
    };

    Notes notes() const { return m_value.state().notes.value<Notes>(); }
    void setNotes(const Notes &notes) { m_value.state().notes = QVariant::fromValue(notes); }
    QString takeQuotesOff();     // answers the name, and stores it without its quotes
    QString getAttachFilePath(); // of the copy in the save folder; "": the file has no name
    QString getDirectoryPath() const;
    void attach(const QByteArray &bytes);
    void showMenu();
    void openFile();
    void showAppFileManagementView();
    void selectFilePath(const QString &path);
    void showDonwloadPopup(const QString &url);
    void cancelDownload();
    void downloaderDidFinish(const QByteArray &bytes);

    // LumoAttachScript.cpp
    ScriptResult setValueStringFile(const QString &text);
    ScriptResult get_FileProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_FileProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Open(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_FileAttachAction(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Delete(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<LumoAttach> s_members[];
    static const ScriptAction<LumoAttach> s_actions[];
    QPointer<LumoAttachDialogView> m_pDownload;
};
