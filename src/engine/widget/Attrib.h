#pragma once

#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CObArray.h"

#include <QString>

class CAtom;
class GDIMgr;
class ObjectBrush;
class ObjectFont;
class ObjectImage;
class ObjectPen;

// What a copy of a widget or of its record takes over.
enum class CopyOption {
    Whole = 0,
    ForRow = 1, // a working copy for a list row; a widget then shares the record of its template
    DesignOnly = 2,
};

// What the designer of a form set for a widget: the base of all attribute records.
class Attrib : public CObjectX
{
    STORED_CLASS(Attrib, CObjectX)
public:
    enum GDIKind { PenKind, BrushKind, FontKind, ImageKind };

    void serialize(CArchiveX &archive) override;

    // Takes over the design: flags, colours, fonts, layout. A class copies its own members when the source has them.
    virtual void copyStruct(const Attrib *source);
    // Takes over the design and then, unless the option is DesignOnly, the content. Answers whether it was copied.
    virtual bool assignCopy(const Attrib *source, CopyOption copyOption);

    const QString &getProperVar() const { return m_strProperVar; } // the widget's variable name
    void setProperVar(const QString &name) { m_strProperVar = name; }
    const QString &getRefProperVar() const { return m_strRefProperVar; } // the variables that the widget works with
    void setRefProperVar(const QString &names) { m_strRefProperVar = names; }
    const QString &getOperate() const { return m_strOperate; } // formula text
    void setOperate(const QString &formula) { m_strOperate = formula; }
    const QString &getConditionOperate() const { return m_strConditionOperate; }
    const QString &modelName() const { return m_strModelName; } // the form that the widget opens
    void setModelName(const QString &name) { m_strModelName = name; }
    const QString &className() const { return m_strClassName; }

    bool isHidden() const { return m_bVisible; }
    void setHidden(bool hidden) { m_bVisible = hidden; }
    bool isDisabled() const { return m_bDisabled; }
    void setDisabled(bool disabled) { m_bDisabled = disabled; }
    bool vanish() const { return m_bVanish; } // a list shows its filled rows only
    void setVanish(bool vanish) { m_bVanish = vanish; }
    bool autoDisabled() const { return m_bAutoDisabled; }
    bool properBtnExec() const { return m_bProperBtnExec; } // handed to the form that the widget opens
    bool shadow() const { return m_bShadow; }
    int getOpacity() const { return m_nAtomOpacity; } // percent
    void setOpacity(int percent) { m_nAtomOpacity = percent; }
    int atomRunMode() const { return m_nAtomRunMode; }
    void setAtomRunMode(int mode) { m_nAtomRunMode = mode; }

    // The compiled formulas, each a list of Token.
    const CObArray &getOperateObArray() const { return m_oaOperate; }
    void setOperateObArray(const CObArray &tokens) { m_oaOperate = tokens; }
    const CObArray &getConditionOperateObArray() const { return m_oaConditionOperate; }

    CAtom *getTargetAtom() const { return m_objAtom; }
    void setTargetAtom(CAtom *atom) { m_objAtom = atom; }

    // The form's pens, brushes, fonts and images, which the record names by key. Key -1 is none.
    GDIMgr *getGDIManager() const { return m_objGDIMgr; }
    void setGDIManager(GDIMgr *manager) { m_objGDIMgr = manager; }
    ObjectPen *getPen(int key) const;
    ObjectBrush *getBrush(int key) const;
    ObjectFont *getFont(int key) const;
    ObjectImage *getImage(int key) const;
    int getKeyFromPen(const std::shared_ptr<ObjectPen> &pen) const;
    int getKeyFromBrush(const std::shared_ptr<ObjectBrush> &brush) const;
    int getKeyFromFont(const std::shared_ptr<ObjectFont> &font) const;
    int getKeyFromImage(const std::shared_ptr<ObjectImage> &image) const;
    virtual int getGDIKey(int /*kind*/) const { return 0; }
    virtual bool setGDIKeyWithKind(int /*kind*/, int /*key*/) { return true; }

    // Questions that only some records can answer.
    virtual QString getTableName(bool /*stored*/) const { return ""; } // stored: as designed, else as bound now
    virtual QString getFieldName(bool /*stored*/ = false) const { return ""; }
    virtual int getDBIndex() const { return 0; }
    virtual int getFieldLen() const { return 0; }
    virtual bool isCharType() const { return false; }
    virtual bool isLoadField() const { return false; }
    virtual const CObArray *oaBoundsStatus() const { return nullptr; } // BoundsStatus: who moves when the widget grows
    virtual bool isTextInput() const { return false; }
    virtual bool isReadOnly() const { return false; }
    virtual bool isMultiline() const { return false; }
    virtual QString getFillChar() const { return ""; }
    virtual QString getHelp() const { return ""; }                // shown when an input that needs a value is empty
    virtual int getLinkType() const { return 0; }                 // 2 phone, 3 mail, 4 location, 5 web site
    virtual CObjectX *getEmphasisInfo() const { return nullptr; } // of a widget on a book page

protected:
    // The source's drawing resource of that kind, as a key of this record's own form.
    int copyGDIKey(const Attrib &source, int kind) const;

    QString m_strConditionOperate = ""; // records with a condition read this and the next one themselves
    CObArray m_oaConditionOperate;

private:
    int m_nAttrib = 0;
    int m_nAtomOpacity = 100;
    GDIMgr *m_objGDIMgr = nullptr;
    QString m_strProperVar = "";
    QString m_strRefProperVar = "";
    QString m_strOperate = "";
    QString m_strModelName = "";
    bool m_bVisible = false; // as files have it: true means HIDDEN
    bool m_bDisabled = false;
    bool m_bVanish = false;
    bool m_bAutoDisabled = false;
    bool m_bProperBtnExec = false;
    bool m_bShadow = false;
    CObArray m_oaOperate;
    CAtom *m_objAtom = nullptr;
    QString m_strClassName = "";
    int m_nAtomRunMode = 0;
};
