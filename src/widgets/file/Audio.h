#pragma once

#include "engine/roles/OpenInput.h"
#include "engine/widget/ScriptMember.h"
#include "widgets/file/FileField.h"

class AudioPlayerView;
class QTemporaryDir;

namespace plat {
struct Sounds;
}

// One button that records a voice clip, stops that and plays the clip. A character field holds the name of a file in the
// app's folder, any other field the clip itself, packed.
class Audio : public FileField, public OpenInput
{
    STORED_CLASS(Audio, FileField)
public:
    Audio();
    ~Audio() override;

    QByteArray getFileData() const; // packed; empty: no clip
    void setFileData(const QByteArray &packed) override;
    RecordFile recordFile() const override;
    void finishInput() override;
    void beginNextRecord() override;
    bool carriesFile() const override;
    bool isMissingInput() const override;

    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void initControl() override;
    void loadEnding() override;
    bool saveEnding(int result) override;
    void closeAtom() override;
    bool actionAtomExecute(CAtom *sender) override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    bool isCharType() const { return m_pAttrib && m_pAttrib->isCharType(); }
    QString getFilePathForRawType();
    QString newFileName() const;
    QString pathOf(const QString &fileName) const; // "": it names no clip
    QString nameInField() const;                   // this and putNameInField() are for character fields
    void putNameInField(const QString &fileName);
    void copyClip();
    void setClip(const QString &file); // ends playing and recording; "": there is no clip
    void setTapPlays(bool plays);
    void showRow();
    void keep(const QByteArray &packed); // as the field's value, unless a list keeps the clip's name
    void unpack(const QByteArray &packed);
    void onTap();
    bool record(); // false: it can't. It may wait for the user's answer
    void stopRecording();
    void dropRecorder();
    void playAudio();
    void stopAudio();
    AudioPlayerView *shownPlayer() const;
    void deleteRecordingFile();

    ScriptResult get_ItemProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_AudioAction(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<Audio> s_members[];
    static const ScriptAction<Audio> s_actions[];
    std::unique_ptr<plat::Sounds> m_recorder; // while it records
    std::unique_ptr<QTemporaryDir> m_folder;  // another open form may have a widget of this name
    QString m_strRecorderFile;
    QByteArray m_shownFile; // the stored bytes from which the clip was unpacked
    QString m_strFile;      // the path of the clip; "": there is none
    QString m_strFileName;  // what a character field names
    QPointer<AudioPlayerView> m_audioPlayer;
    bool m_bTapPlays = false; // a tap plays the clip; else it begins or ends a recording
    // Scripts and action buttons go by m_bHasClip. The user's button differs: after a save it records anew, and it plays
    // a clip that a server has handed over.
    bool m_bHasClip = false;
};
