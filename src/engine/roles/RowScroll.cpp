#include "engine/roles/RowScroll.h"

// The answers of a scroll without rows.

void RowScroll::initScrollRelationInfo() {}

QList<CAtom *> RowScroll::getScrollBindedAtom() const
{
    return {};
}

QList<CAtom *> RowScroll::getRelationFieldsAtoms() const
{
    return {};
}

QList<CAtom *> RowScroll::getLoadFieldAtomListAtScrollBinded() const
{
    return {};
}

int RowScroll::findColumn(const QString &) const
{
    return -1;
}

int RowScroll::builtContent() const
{
    return 0;
}

int RowScroll::getRealRowCount() const
{
    return 0;
}

int RowScroll::getColumnCount() const
{
    return 1;
}

int RowScroll::getCurrentColumn() const
{
    return 1;
}

int RowScroll::scrollPageStart() const
{
    return 0;
}

bool RowScroll::isExpandScroll() const
{
    return false;
}

int RowScroll::getSelectedIndex() const
{
    return -1;
}

void RowScroll::setSelectedIndex(int) {}

void RowScroll::showBackgroundColor() {}

void RowScroll::addScrollRow(int) {}

void RowScroll::setFillQueryMode() {}

QString RowScroll::getSaveFlag(int) const
{
    return "";
}

QString RowScroll::getData(int, const QString &, bool) const
{
    return "";
}

QString RowScroll::getDataAtColumn(int, int, bool) const
{
    return "";
}

void RowScroll::setData(const QString &, int, int, bool) {}

QString RowScroll::getContent(const QString &, int, bool) const
{
    return "";
}

void RowScroll::setContentString(const QString &, const QString &, int) {}

QString RowScroll::getContentScrollIndex(int) const
{
    return "";
}

QString RowScroll::getRelationFieldValue(CAtom *) const
{
    return "";
}

CAtom *RowScroll::findAtom(const QString &, int)
{
    return nullptr;
}

CAtom *RowScroll::getAtomAtRowIndex(int, int, int)
{
    return nullptr;
}

void RowScroll::refreshCell(CAtom *) {}

void RowScroll::setBoundsStatusAtomStatus(CAtom *, int, int, int, int) {}

QByteArray RowScroll::getImageData(int, int, const QString &, const QString &)
{
    return {};
}

bool RowScroll::setImageData(const QByteArray &, int, int, bool)
{
    return false;
}

void RowScroll::setImageDataForScanCharType(const QByteArray &, const QString &, int) {}

bool RowScroll::setThumbnail(const QByteArray &, const QString &, int, int, bool)
{
    return false;
}

QString RowScroll::getImageOrgURL(int, int) const
{
    return "";
}

bool RowScroll::isLocalDBType() const
{
    return false;
}

void RowScroll::addCheckBoxStatus(bool, int, const QString &) {}

bool RowScroll::findCheckBoxStatus(int, const QString &) const
{
    return false;
}

CAtom *RowScroll::getNextRowFocusAtom(bool, CAtom *)
{
    return nullptr;
}

void RowScroll::setMaxHeight(double, int, int, bool) {}

void RowScroll::setInputWidth(int, double) {}

void RowScroll::content_RunOperate(CAtom *, const AtomMap &, const QString &, bool) {}

ScriptResult RowScroll::setPropertyAllRow(CAtom *, int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::NotServed;
}

ScriptResult RowScroll::actionAllRow(CAtom *, int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::NotServed;
}

bool RowScroll::isBindAtomAction(int) const
{
    return false;
}

void RowScroll::bindAtomAction(const QString &, int, int, VariantX &) {}

void RowScroll::getCellProperty(const QString &, int, int, VariantX &, int) {}

void RowScroll::setCellPropertyMode() {}

void RowScroll::cellPropertyChange(const QString &, int, int, const VariantX &) {}

int RowScroll::callMagHandler(CAtom *, int, int)
{
    return 0;
}
