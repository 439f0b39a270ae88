/*
 * Stands in for a RowScroll that has no content: questions get empty lists, empty texts, false or
 * null, and changes are dropped. The answers are fixed and share no state, so overriding one
 * function leaves the others as they are, and a subclass must override together those that have to
 * agree.
 */
#pragma once

#include "engine/roles/RowScroll.h"

// A scroll without rows. A test's own scroll fills what the test asks for.
class NoRows : public RowScroll
{
public:
    void initScrollRelationInfo() override {}
    QList<CAtom *> getScrollBindedAtom() const override { return {}; }
    QList<CAtom *> getRelationFieldsAtoms() const override { return {}; }
    QList<CAtom *> getLoadFieldAtomListAtScrollBinded() const override { return {}; }
    int findColumn(const QString &) const override { return -1; }

    int builtContent() const override { return 0; }
    int getRealRowCount() const override { return 0; }
    // One column, though findColumn() finds none by name and there are no rows. A test with named
    // columns overrides both.
    int getColumnCount() const override { return 1; }
    int scrollPageStart() const override { return 0; }
    bool isExpandScroll() const override { return false; }
    int getSelectedIndex() const override { return -1; }
    void setSelectedIndex(int) override {}
    void showBackgroundColor() override {}
    void addScrollRow(int) override {}
    QString getSaveFlag(int) const override { return ""; }
    // Each row has the id 0, yet rowOfId() gives -1 even for 0, so the two do not undo each other
    // here.
    qint64 idOfRow(int) const override { return 0; }
    int rowOfId(qint64) const override { return -1; }

    QString getData(int, const QString &, bool) const override { return ""; }
    QString getDataAtColumn(int, int, bool) const override { return ""; }
    // The text is not kept: getData() stays empty afterwards.
    void setData(const QString &, int, int, bool) override {}
    void setContentString(const QString &, const QString &, int) override {}
    QString getContentScrollIndex(int) const override { return ""; }
    QString storedKey(int, const QString &) const override { return ""; }
    QString getRelationFieldValue(CAtom *) const override { return ""; }
    CAtom *findAtom(const QString &, int) override { return nullptr; }
    void refreshCell(CAtom *) override {}

    void addCheckBoxStatus(bool, int, const QString &) override {}
    bool findCheckBoxStatus(int, const QString &) const override { return false; }

    CAtom *getNextRowFocusAtom(bool, CAtom *) override { return nullptr; }

    void content_RunOperate(CAtom *, const AtomMap &, const QString &, bool) override {}

    bool isBindAtomAction(int) const override { return false; }
    // The VariantX is left as the caller passed it, here and in getCellProperty(), so what it held
    // before is what the caller reads.
    void bindAtomAction(const QString &, int, int, VariantX &) override {}
    void getCellProperty(const QString &, int, int, VariantX &) override {}
    void setCellPropertyMode() override {}
    void cellPropertyChange(const QString &, int, int, const VariantX &) override {}

    int callMagHandler(CAtom *, int, int) override { return 0; }
};
