// How a form reads itself from its file.

#include "engine/animation/AnimationManager.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/app/AppManager.h"
#include "engine/data/DBMaster.h"
#include "engine/data/structured/StructDataManager.h"
#include "engine/document/FormDocument.h"
#include "engine/document/FormEvents.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/TarnwickBank.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/processing/ProcessEventInformation.h"
#include "engine/roles/GridCells.h"
#include "engine/roles/RadioMember.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>

namespace {

QStringList readTexts(CArchiveX &archive)
{
    CStringArray texts;
    texts.serialize(archive);
    return texts.toStringList();
}

} // namespace

void VudirERer::setFileName(const QString &name)
{
    // Only the last part is kept, "main.frm" of "forms/a/main.frm", because it becomes the name of
    // a single folder in getSoundResourceDirectory().
    m_strFileName = QFileInfo(name).fileName();
}

// Puts new, empty objects in place of the old ones. Reading fills these without checking for null,
// so this has to run before serialize().
void VudirERer::onNewDocument()
{
    CScriptDoc::onNewDocument();
    setDBMaster(std::make_shared<DBMaster>());
    m_pGDITable = std::make_shared<GDIMgr>();
    m_pFrameAttrib = std::make_shared<FrameAttrib>();
    m_pTarnwickBank = std::make_unique<TarnwickBank>();
    m_pFormDocument = std::make_unique<FormDocument>();
    m_pStructDataMgr = std::make_shared<StructDataManager>();
    m_pStructDataMgr->setDocument(this);
    setCanTrans(true);
}

bool VudirERer::isBookPage() const
{
    return appSetting() && appSetting()->isFolbry();
}

// The archive is read strictly forwards, so these steps follow the order of the file. A block that
// the version lacks must not be read, or all that follows would shift: version 105 has the form
// document and the text after it, but neither style sheets nor structured data.
void VudirERer::serialize(CArchiveX &archive)
{
    CScriptDoc::serialize(archive);
    m_bReadable = beginSerialize(archive);
    if (!m_bReadable)
        return;
    endSerialize();
    serializeScript(archive);
    makeScriptIdList();
    if (m_nDocVersion >= 1)
        m_pFormDocument->serialize(archive);
    // The text is thrown away, but has to be read to reach what follows.
    if (m_nDocVersion >= 102)
        archive.toStringX(); // once the name of a server
    if (m_nDocVersion >= 107)
        m_saStyleSheetFile = readTexts(archive);
    if (m_nDocVersion >= 108)
        m_pStructDataMgr->serialize(archive);
}

bool VudirERer::beginSerialize(CArchiveX &archive)
{
    m_nDocVersion = archive.getVersion("__LJDoc");
    setDwVersion(archive.toInt());
    // This is only a message; reading goes on with the blocks that such a version has.
    if (m_nDocVersion <= 100) // "This form was saved by an earlier version. Convert it and run it again."
        VxLog::info("이전 버전에서 저장된 폼입니다. 폼변환 후 다시 실행하십시오.");

    m_pGDITable->serializeGDI(archive);
    // The id is copied into the function, which thus does not depend on the setting staying alive.
    if (appSetting())
        m_pGDITable->locateImages(
            [appId = appSetting()->appId()](const QString &path) { return AppManager::getAbsolutePath(appId, path); });
    getDBMaster()->serialize(archive);
    getDBMaster()->setDocument(this);
    m_pTarnwickBank->serialize(archive);
    if (m_nDocVersion >= 101)
        setDbIndexToKeyArray(readTexts(archive));
    if (!isBookPage())
        m_pFrameAttrib->serialize(archive);
    // Has to stop here, since embedInGridTables() uses the first page without asking whether there
    // is one.
    if (archive.atEnd()) {
        VxLog::error(QStringLiteral("The form %1 ends before its first page").arg(m_strFileName));
        return false;
    }

    readPage(archive);
    embedInGridTables();
    // The first page is not in the count: a form of three pages stores 2. The check for the end
    // stops a count that is larger than what the file holds.
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left)
        readPage(archive);

    if (m_nDocVersion >= 103) {
        if (const auto processing = archive.readObject<CObArray>())
            m_pEvents->setProcessing(processing);
    }
    if (m_nDocVersion >= 106)
        archive.toInt(); // of use to the server alone
    // Comes after the pages and the processing of the form, because it converts what both have
    // brought.
    if (m_nDocVersion <= 108)
        convertProcessing();
    if (m_nDocVersion >= 110) {
        if (!m_pAnimationManager->serialize(archive)) {
            VxLog::error(QStringLiteral("The form %1 cannot be read: its animations are too new").arg(m_strFileName));
            return false;
        }
        m_pEmphasisManager->initMakeAnimation();
    }
    if (m_nDocVersion >= 111 && !isBookPage())
        serializeSoundResource(archive);
    return true;
}

void VudirERer::readPage(CArchiveX &archive)
{
    LightDMTView *page = createView();
    page->serialize(archive);
}

void VudirERer::endSerialize()
{
    // Waits until all pages are read. Each page needs its helper list before its widgets can be
    // added to it.
    for (const auto &page : m_pViewList) {
        page->createViewHelperList();
        page->addAllAtomToHelperList();
    }
    setRadioGroup();
}

// Works in two passes, because taking widgets off the page's list while walking through it would
// break the loop. The shared pointers collected first keep the widgets alive between leaving the
// page and joining the table.
void VudirERer::embedInGridTables()
{
    AtomList &atoms = *getFirstView()->getAtomList();
    std::vector<std::pair<GridCells *, std::vector<std::shared_ptr<CAtom>>>> tables;
    for (CAtom *table : atoms) {
        GridCells *cells = table->asGridCells();
        const QStringList names = cells ? cells->getEmbeddedAtomProperVar() : QStringList();
        if (names.isEmpty())
            continue;
        auto &embedded = tables.emplace_back(cells, std::vector<std::shared_ptr<CAtom>>()).second;
        for (CAtom *atom : atoms) {
            // A table is never put into the cell of another, even if its name is listed.
            if (!atom->asGridCells() && names.contains(atom->getProperVar()))
                embedded.push_back(shared(atom));
        }
    }

    for (auto &[cells, embedded] : tables) {
        for (const auto &atom : embedded) {
            atoms.remove(atom.get());
            m_pOrderAtom.remove(atom.get());
        }
        for (const GridCells::HostCell &cell : cells->getHostCells()) {
            const QRectF whole(QPointF(cell.left, cell.top), QPointF(cell.right, cell.bottom));
            for (const auto &atom : embedded) {
                if (atom->getProperVar() != cell.atomProperVar)
                    continue;
                // Inset widgets leave one unit free on each side for the lines of the cell: from
                // (10, 20)-(110, 50) an input gets (11, 21)-(109, 49), other kinds get the whole
                // cell.
                const bool isInset = isOneOf(atom.get(), {AtomKind::Input, AtomKind::Date}) ||
                                     (isBookPage() && isOneOf(atom.get(), {AtomKind::LabelNum, AtomKind::Square}));
                const VxRectangle place(isInset ? whole.adjusted(1, 1, -1, -1) : whole);
                atom->setRectangleForBoundsStatus(place);
                atom->setOriginalRectangleForBoundsStatus(place);
            }
        }
        // Moved only now, as the loop above still needs the list.
        cells->setEmbeddedAtoms(std::move(embedded));
    }
}

// Radio buttons belong to the last one in front of them that starts a group, those before the first start to the last
// group.
void VudirERer::setRadioGroup()
{
    QList<CAtom *> radios;
    for (CAtom *atom : withEmbedded(m_pOrderAtom)) {
        if (isExactly(atom, AtomKind::Radio) && atom->asRadioMember())
            radios.append(atom);
    }
    // Radios of equal order keep their reading order.
    std::ranges::stable_sort(radios, {}, &CAtom::getOrder);

    // With a, B, c, D, e, where B and D start groups, `early` takes a, and the groups become B, c
    // and D, e, a.
    QList<CAtom *> early;
    QList<QList<CAtom *>> groups;
    for (CAtom *atom : radios) {
        RadioMember &radio = *atom->asRadioMember();
        if (radio.isGroup()) {
            groups.append(QList<CAtom *>());
            if (!radio.isNotDefaultValue())
                radio.setIsCheckedStatus(true);
        }
        (groups.isEmpty() ? early : groups.last()).append(atom);
    }
    if (groups.isEmpty())
        return;
    groups.last() += early;
    // Each member gets the complete list, itself included, so the early ones have to be added
    // before.
    for (int i = 0; i < groups.size(); ++i) {
        for (CAtom *atom : groups[i]) {
            atom->asRadioMember()->setGroupName(QStringLiteral("Group%1").arg(i + 1));
            atom->asRadioMember()->setGroupList(groups[i]);
        }
    }
}

void VudirERer::convertProcessing()
{
    for (CAtom *atom : withEmbedded(m_pOrderAtom))
        ProcessEventInformation::convertProcessing(atom->processing().get());
    ProcessEventInformation::convertProcessing(m_pEvents->processing().get());
}

// Each form has a folder of its own, so that it removes its former sounds and not those of the form that opens it.
QString VudirERer::getSoundResourceDirectory() const
{
    // serializeSoundResource() removes this folder with its contents, so a name that is not plain
    // must not choose it.
    if (!appSetting() || !FileLib::isPlainName(m_strFileName))
        return "";
    const QString appId = appSetting()->appId();
    QString folder = AppManager::getModelRootPath(appId);
    if (folder.isEmpty())
        folder = FileLib::getDocumentsDirectory() + "/apps/" + appId + "/assets/model_archive";
    return folder + "/Media/" + m_strFileName;
}

void VudirERer::serializeSoundResource(CArchiveX &archive)
{
    // Reading the version moves the archive on. Without this message the count below would be read
    // from the wrong place.
    VxLog::info(QStringLiteral("serializeSoundResource nVersion: %1").arg(archive.getVersion("_SoundResource")));
    const QString folder = getSoundResourceDirectory();
    if (FileLib::exists(folder) && !FileLib::remove(folder))
        VxLog::error("serializeSoundResource cannot empty " + folder);

    const int count = archive.toCount();
    if (count > 0 && !folder.isEmpty() && !QDir().mkpath(folder))
        VxLog::error("serializeSoundResource makeDirectory error : " + folder);
    for (int left = count; left > 0 && !archive.atEnd(); --left) {
        const int number = archive.toInt();
        // "C:\snd\ding.wav" becomes "ding.wav", which keeps the file inside the folder.
        const QString name = archive.toStringX().replace('\\', '/').section('/', -1);
        const QByteArray data = archive.toDataInputStream();
        // Skipped only after all three values are read, so that the next sound starts at the right
        // place.
        if (folder.isEmpty())
            continue;
        // The number keeps sounds of the same name apart: 3 and "ding.wav" give "3_ding.wav".
        const QString path = folder + '/' + QString::number(number) + '_' + name;
        VxLog::info("serializeSoundResource strPath : " + path);
        if (!FileLib::makeFile(path, data))
            VxLog::error("serializeSoundResource cannot write " + path);
    }
}

void VudirERer::initDocQueryMgr()
{
    // Keys that came with the file take precedence; they are made here only when it brought none.
    if (getDbIndexToKeyArray().isEmpty())
        initDbIndexToKeyArray();
    getDBMaster()->initDocQueryMgr();
}

void VudirERer::setInformation2DBMaster(Information *information)
{
    if (information && getDBMaster())
        getDBMaster()->setInformation(information);
}
