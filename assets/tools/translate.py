#!/usr/bin/python3
"""Writes the files of the other fourteen languages from the English ones and translations/LANGUAGE.tsv.

    translate.py                         writes them all; fails if a translation is missing or unsound
    translate.py missing LANGUAGE        prints what is missing, numbered: number, place, English text
    translate.py add LANGUAGE FILE...    takes lines of "number<tab>translation" that answer that list

A row of a translation holds the text's place, the English text and the translation. A changed English text has no row
any more, so nothing stays out of date unnoticed. A text about a number may have forms: "one={0} день|few={0} дня|{0} дней".
"""
import json
import pathlib
import re
import sys
import zlib

TOOLS = pathlib.Path(__file__).resolve().parent
TEXTS = TOOLS.parent / "Localization"
EDITION = "Ironholm"
LANGUAGES = ["Portuguese", "Spanish", "Russian", "Turkish", "ChineseSimplified", "French", "Arabic", "Vietnamese",
             "Indonesian", "Polish", "German", "Italian", "Thai", "Korean"]
# What the game replaces or follows in a text, and so must be in its translation too.
MARKS = re.compile(r"\{\d*(?::[^}]*)?\}|\b[A-Z]+(?:_[A-Z]+)+\b|</?(?:color|b|i|size)\b[^>]*>|[%#]")


def load(name):
    return json.loads((TEXTS / f"{name}.json").read_text())


def compact(value):
    return json.dumps(value, ensure_ascii=False)


def write_list(name, member, rows):
    (TEXTS / f"{name}.json").write_text(f'{{"{member}": [\n' + ",\n".join(rows) + "\n]}\n")


# --- The files. Each takes say(language, place, English text), which gives the translation.

def interface(say, language):
    return [compact({"Value": row["Value"],
                     "TextsByCloneId": {EDITION: say(language, row["Value"], row["TextsByCloneId"][EDITION])}})
            for row in load("UI/English")["Elements"]]


def items(say, language):
    def variant(decor, texts):
        english = texts["LocalizedTexts"][EDITION]
        own = {"Description": say(language, "item", english["Description"]),
               "ExtendedDescription": say(language, "about", english["ExtendedDescription"])}
        return f'  "{decor}": {compact({"LocalizedTexts": {EDITION: own}})}'

    return [f' "{item}": {{\n' + ",\n".join(variant(*each) for each in variants.items()) + "}"
            for item, variants in load("Items/English")["Items"].items()]


def collection(say, languages, name, place):
    """These hold all languages side by side: every list of texts is made anew from its English one."""
    def in_all(value):
        if isinstance(value, dict):
            return {key: in_all(member) for key, member in value.items()}
        if not isinstance(value, list):
            return value
        if not value or "English" not in value[0].values():
            return [in_all(each) for each in value]
        (language_key, _), (text_key, english) = value[0].items()
        return [value[0]] + [{language_key: language, text_key: say(language, place, english)} for language in languages]

    (member, rows), = load(name).items()
    return member, [re.sub(r'(\{"(?:System)?Language")', r"\n \1", compact(row)).replace(" \n", "\n") for row in in_all(rows)]


COLLECTIONS = {"questcollection": "quest", "tipscollection": "tip", "worldnamescollection": "world",
               "nicknamescollection": "nickname"}


def english_texts():
    """Every (place, text) once, item names first: the other texts use them."""
    found = {}

    def note(_, place, english):
        found[place, english] = None
        return english

    items(note, None)
    found = dict.fromkeys(sorted(found, key=lambda text: text[0] != "item"))
    interface(note, None)
    for name, place in COLLECTIONS.items():
        collection(note, [None], name, place)
    return list(found)


# --- The translations

def escaped(text):
    return text.replace("\n", "\\n")


def unescaped(text):
    return text.replace("\\n", "\n")


def table_path(language):
    return TOOLS / "translations" / f"{language}.tsv"


def read_table(language):
    lines = table_path(language).read_text().splitlines() if table_path(language).exists() else []
    rows = ([unescaped(cell) for cell in line.split("\t")] for line in lines)
    return {(place, english): own for place, english, own in rows}


def write_table(language, table):
    table_path(language).parent.mkdir(exist_ok=True)
    table_path(language).write_text("".join(f"{place}\t{escaped(english)}\t{escaped(table[place, english])}\n"
                                            for place, english in english_texts() if (place, english) in table))


def is_sound(english, own):
    """A named form may spell its number out; the last one serves all numbers."""
    def marks(text):
        return sorted(MARKS.findall(text.split("|")[-1]))

    return bool(own) and marks(english) == marks(own)


def numbered(texts):
    """Numbers come from the texts themselves, so that a list stays good while others change the English."""
    numbers = {}
    for text in sorted(texts):
        number = zlib.crc32(repr(text).encode()) % 1_000_000
        while number in numbers:
            number += 1
        numbers[number] = text
    return numbers


def print_missing(language):
    table, texts = read_table(language), english_texts()
    number_of = {text: number for number, text in numbered(texts).items()}
    for text in texts:
        if text not in table:
            print(number_of[text], text[0], escaped(text[1]), sep="\t")


def add(language, files):
    table, texts = read_table(language), numbered(english_texts())
    for line in filter(None, (line for file in files for line in pathlib.Path(file).read_text().splitlines())):
        number, own = line.split(None, 1)
        text = texts.get(int(number))
        if text and is_sound(text[1], unescaped(own)):
            table[text] = unescaped(own)
        else:
            print("Refused, since its marks differ:" if text else "No such text:", line)
    write_table(language, table)
    print(sum(text not in table for text in texts.values()), "still missing")


def write_all():
    tables = {language: read_table(language) for language in LANGUAGES}
    faults = [f"{language}: {place}: {english}" for place, english in english_texts() for language in LANGUAGES
              if not is_sound(english, tables[language].get((place, english), ""))]
    if faults:
        sys.exit("\n".join(faults[:20] + [f"{len(faults)} translations are missing or unsound."]))

    def say(language, place, english):
        return tables[language][place, english]

    for language in LANGUAGES:
        write_list(f"UI/{language}", "Elements", interface(say, language))
        (TEXTS / f"Items/{language}.json").write_text('{"Items": {\n' + ",\n".join(items(say, language)) + "\n}}\n")
    for name, place in COLLECTIONS.items():
        write_list(name, *collection(say, LANGUAGES, name, place))


if __name__ == "__main__":
    match sys.argv[1:]:
        case []:
            write_all()
        case ["missing", language] if language in LANGUAGES:
            print_missing(language)
        case ["add", language, *files] if language in LANGUAGES:
            add(language, files)
        case _:
            sys.exit(__doc__)
