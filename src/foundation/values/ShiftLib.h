#pragma once

// The two halves of packed numbers: row and column, table and field.
class ShiftLib
{
public:
    static int loWord(int value) { return value & 0xFFFF; }
    static int column(int value) { return loWord(value); }
    static int field(int value) { return loWord(value); }
    // 28 bits stay, so the high half of a negative number is no 16-bit number.
    static int hiWord(int value) { return (value >> 16) & 0x0FFFFFFF; }
    static int row(int value) { return hiWord(value); }
    static int table(int value) { return hiWord(value); }
    static int cast_dWord(int high, int low) { return int(unsigned(high) << 16 | unsigned(low)); }
};
