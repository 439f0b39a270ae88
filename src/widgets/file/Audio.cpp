#include "widgets/file/Audio.h"

#include "engine/data/RecordOperation.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/LateTarget.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/GZipArchive.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/VideoView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "platform/services/Permission.h"
#include "platform/services/Sounds.h"
#include "widgets/file/AudioAttrib.h"
#include "widgets/file/AudioPlayerView.h"

#include <QTemporaryDir>

namespace {

void tell(const char *text)
{
    plat::toast(plat::Bundle::text(text), 1, plat::Spot::Middle);
}

} // namespace

Audio::Audio() = default;

Audio::~Audio()
{
    dropRecorder();
    stopAudio();
}

QByteArray Audio::getFileData() const
{
    return GZipArchive::gzipDeflateWithData(contentsOf(m_strFile));
}

void Audio::setFileData(const QByteArray &packed)
{
    keep(packed);
    unpack(packed);
}

void Audio::unpack(const QByteArray &packed)
{
    dropRecorder(); // a recording may write into the clip's file
    stopAudio();
    const QByteArray clip = packed.isEmpty() ? packed : GZipArchive::gzipInflateWithData(packed);
    const bool isClip = !clip.isEmpty() && FileLib::makeFile(getFilePathForRawType(), clip);
    setClip(isClip ? getFilePathForRawType() : "");
}

RecordFile Audio::recordFile() const
{
    RecordFile file;
    file.name = getProperVar();
    file.bytes = isCharType() && !m_strFile.isEmpty() ? getFileData() : m_value.bytes();
    return file;
}

void Audio::finishInput()
{
    if (m_recorder)
        stopRecording();
}

void Audio::beginNextRecord()
{
    RowScroll *rows = getRowScroll();
    if (!rows)
        copyClip();
    for (int row = 0; rows && row < rows->builtContent(); ++row) {
        if (auto *cell = dynamic_cast<Audio *>(rows->findAtom(getProperVar(), row)))
            cell->copyClip();
    }
}

// A list sends the name of a clip in place of the clip.
bool Audio::carriesFile() const
{
    return !getRowScroll() || !isCharType();
}

// The named clip may lie on another device.
bool Audio::isMissingInput() const
{
    return m_strFileName.isEmpty() && FileField::isMissingInput();
}

bool Audio::clearContent(bool isLoadFieldEmpty, bool)
{
    if (getRowScroll()) // a list empties its rows itself
        return true;
    FileField::clearContent(isLoadFieldEmpty, false); // or the next record would get what this record's field holds
    m_strFileName.clear();
    setFileData({});
    return true;
}

void Audio::initControl()
{
    if (auto *button = makeControl<plat::Button>())
        button->onTap = [this](plat::Button &) { onTap(); };
}

void Audio::loadEnding()
{
    if (getRowScroll()) {
        showRow();
        return;
    }
    if (m_value.travelsWithRecord()) {
        m_value.state().isMissing = m_value.bytes().isEmpty(); // the database may have one all the same
        return;
    }
    if (isCharType()) {
        m_value.set({});
        m_strFileName = nameInField();
        setClip(pathOf(m_strFileName));
        if (m_strFile.isEmpty())
            m_strFileName.clear();
    } else {
        loadFile();
        unpack(m_value.bytes());
    }
    m_bHasClip |= !m_strFile.isEmpty();
}

// Called before each drawing, since the widget may have shown another row.
void Audio::showRow()
{
    if (m_recorder) // the list ends a recording before the widget gets another row
        return;
    if (isCharType()) {
        if (nameInField() == m_strFileName)
            return;
        m_strFileName = nameInField();
        setClip(pathOf(m_strFileName));
    } else {
        loadFile();
        if (m_value.bytes() == m_shownFile)
            return;
        m_shownFile = m_value.bytes();
        unpack(m_shownFile);
    }
    m_bHasClip |= !m_strFile.isEmpty();
}

void Audio::keep(const QByteArray &packed)
{
    if (carriesFile())
        m_value.set(m_shownFile = packed);
}

bool Audio::saveEnding(int result)
{
    if (m_value.travelsWithRecord() || isCharType())
        return true;
    if (result == NoRecord::Deleted || (result != NoRecord::Failed && canSave() && !getRowScroll()))
        setTapPlays(false);
    return m_value.save(result);
}

void Audio::closeAtom()
{
    m_calls.cancelAll();
    setClip(m_strFile);
}

bool Audio::actionAtomExecute(CAtom *)
{
    if (m_recorder)
        stopRecording();
    else if (!m_bHasClip)
        record();
    return false;
}

void Audio::drawItem()
{
    if (auto *button = control<plat::Button>()) {
        button->setHidden(isControlHidden());
        button->takesTouches = !m_pAttrib || !m_pAttrib->isDisabled();
        button->setBack(plat::Bundle::image(m_recorder ? "record_stop" : m_bTapPlays ? "record_play" : "record"));
    }
}

const ScriptMember<Audio> Audio::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Hidden, &Audio::get_GdiProperty, &Audio::set_GdiProperty},
    {1, MemberId::Value, &Audio::get_ItemProperty, &Audio::set_ItemProperty},
};

const ScriptAction<Audio> Audio::s_actions[] = {
    {19, MemberId::Play, &Audio::raw_AudioAction},
    {20, MemberId::Stop, &Audio::raw_AudioAction},
    {21, MemberId::Pause, &Audio::raw_AudioAction},
    {22, MemberId::Replay, &Audio::raw_AudioAction},
};

ScriptResult Audio::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Audio::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Audio::action(int id, const CVarArrayX &args, VariantX &value)
{
    VxLog::debug("audio - " + QString::number(id));
    return runAction(*this, s_actions, id, args, value);
}

QString Audio::getFilePathForRawType()
{
    if (!m_folder)
        m_folder = std::make_unique<QTemporaryDir>(plat::Device::temporary() + "/clip-XXXXXX");
    return m_folder->isValid() ? m_folder->filePath(getProperVar().section(u'/', -1) + ".wav") : "";
}

QString Audio::newFileName() const
{
    QDateTime time = plat::Device::now().toUTC();
    QString name;
    do {
        name = time.toString("yyMMddHHmmss") + ".wav";
        time = time.addSecs(1);
    } while (QFile::exists(pathOf(name)));
    return name;
}

QString Audio::pathOf(const QString &fileName) const
{
    // Another user may have written the name, and who deletes the clip must not delete a form or a database.
    return fileName.endsWith(QLatin1String(".wav"), Qt::CaseInsensitive) ? pathInApp(fileName) : "";
}

QString Audio::nameInField() const
{
    return StringLib::removeVKPath(getContentString(false));
}

void Audio::putNameInField(const QString &fileName)
{
    m_strFileName = fileName;
    setContentString("@path://" + fileName, true);
}

// Two records that name one file would both lose it when one of them gets another clip.
void Audio::copyClip()
{
    const QString file = isCharType() ? pathOf(nameInField()) : "";
    const QString copy = newFileName();
    if (!QFile::exists(file) || !QFile::copy(file, pathOf(copy))) // the clip may lie on another device
        return;
    putNameInField(copy);
    setClip(pathOf(copy));
}

void Audio::setClip(const QString &file)
{
    dropRecorder();
    stopAudio();
    if (!getRowScroll())
        m_calls.cancelAll(); // the pending event is for the clip before, whose record may have gone
    m_strFile = file;
    m_bHasClip &= !file.isEmpty();
    setTapPlays(!file.isEmpty());
}

void Audio::setTapPlays(bool plays)
{
    m_bTapPlays = plays;
    refresh();
}

void Audio::onTap()
{
    selectTouchedRow(*this);
    if (m_recorder)
        stopRecording();
    else if (m_bTapPlays)
        playAudio();
    else if (!record())
        tell("Record failed");
}

bool Audio::record()
{
    select();
    const auto *attrib = getAttrib<AudioAttrib>();
    if (!attrib || hasClosed() || m_recorder)
        return bool(m_recorder);
    const plat::Permission microphone("Microphone");
    if (microphone.access() == plat::Access::NotAsked) { // the older clip stays until the user agrees
        const QByteArray clip = recordFile().bytes;
        microphone.ask(plat::Access::WhileUsed, [target = LateTarget(*this), clip](bool isAllowed) {
            auto *field = isAllowed ? target.get<Audio>() : nullptr;
            const bool isSeen = field && (field->control() || !field->getRowScroll()); // else nobody could stop it
            const bool isSame = isSeen && field->recordFile().bytes == clip;           // another record may have come
            if (isSame && !field->record())
                tell("Record failed");
        });
        return true;
    }
    const bool needsName = isCharType() && m_strFileName.isEmpty();
    const QString name = needsName ? newFileName() : m_strFileName;
    const QString file = isCharType() ? pathOf(name) : getFilePathForRawType();
    std::unique_ptr<plat::Sounds> recorder = plat::Sounds::make();
    if (file.isEmpty() || !recorder->record(file, attrib->sampleRate())) {
        VxLog::error(QStringLiteral("Record failed"));
        return false;
    }
    stopAudio();
    tell("Start Recording");
    m_recorder = std::move(recorder);
    m_strRecorderFile = file;
    m_bHasClip = false;
    refresh();
    if (needsName)
        putNameInField(name);
    return true;
}

void Audio::stopRecording()
{
    setClip(m_strRecorderFile);
    m_bHasClip = true;
    keep(getFileData());
    tell("Stop Recording");
    m_calls.after(0, [target = LateTarget(*this)] {
        if (CAtom *field = target.get())
            field->raiseEvent(WidgetEvent::ValueChanged);
    });
}

void Audio::dropRecorder()
{
    if (!m_recorder)
        return;
    m_recorder->stopRecording();
    m_recorder.reset();
}

void Audio::playAudio()
{
    select();
    if (m_strFile.isEmpty() || m_recorder || hasClosed() || !screenView())
        return;
    if (!shownPlayer()) {
        m_audioPlayer = screenView()->add<AudioPlayerView>(m_strFile);
        m_audioPlayer->onDelete = [this] { deleteRecordingFile(); };
    }
    m_audioPlayer->player().play();
    m_bHasClip = true;
}

void Audio::stopAudio()
{
    if (AudioPlayerView *panel = shownPlayer())
        panel->closePlayerView();
}

AudioPlayerView *Audio::shownPlayer() const
{
    return m_audioPlayer && m_audioPlayer->parentView() ? m_audioPlayer.data() : nullptr;
}

void Audio::deleteRecordingFile()
{
    QFile file(m_strFile);
    if (!file.remove())
        VxLog::error(file.errorString());
    m_bHasClip = false;
    setTapPlays(false);
    keep({});
}

// The clip is no value for scripts.
ScriptResult Audio::get_ItemProperty(int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult Audio::set_ItemProperty(int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult Audio::raw_AudioAction(int id, const CVarArrayX &, VariantX &)
{
    if (id == MemberId::Replay || (id == MemberId::Play && m_bHasClip))
        playAudio();
    if (AudioPlayerView *panel = shownPlayer()) {
        if (id == MemberId::Stop)
            panel->closePlayerView();
        else if (id == MemberId::Pause)
            panel->player().pause();
        else if (id == MemberId::Replay)
            panel->player().seek(0);
    }
    return ScriptResult::Done;
}
