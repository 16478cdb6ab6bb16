#!/usr/bin/env python3
"""Lists the functions that neither the game nor its tools call, class by class; "(tests)" marks those that tests name.

    tools/unused.py             the first time it takes as long as a whole build
    JOBS=3 tools/unused.py      with fewer jobs at once

All is built once more, without optimising and with a section for each function, so that the linker drops what nobody
calls. It can't tell who calls a virtual function: of a class in use, all are. Nor does it know templates, so components
that these don't name come last.

What is unused on purpose isn't listed:
- what stands in a folder `spare`, and functions whose declaration says `// spare` or `// for tests`;
- accessors, which only read or write a field;
- `src/shared`, whose other callers are the servers.
"""
import collections
import os
import pathlib
import re
import subprocess
import sys

ROOT = pathlib.Path(__file__).resolve().parent.parent
BUILD = ROOT / "build/unused"
PROGRAMS = ["ironholm", "relay", "worldmap", "modelview", "maps"]
# No templates, operators, constructors or lambdas: the compiler makes most of these.
FUNCTION = re.compile(r" ([tTwW]) ((?:Vantor|Engine)(?:::\w+)*)::(\w+)(?:\[abi:\w+\])?(\((?!.*(?:\)::|\{lambda)).*)")
SCOPE = re.compile(r"(?:template <.*> )?(?:class|struct|namespace) (?:\w+::)*(\w+)[^;]*$")
ACCESSOR = re.compile(r"\{ (?:return [*&]?_\w+(?:\.[gG]et\(\)|\.load\(.*\))?|_\w+ = [^;]*); \}")


def build():
    drop = "-Wl,--gc-sections"
    subprocess.run(["cmake", "--preset", "dev", "-S", ROOT, "-B", BUILD, "-DBUILD_TESTING=OFF", "-DCMAKE_CXX_FLAGS_DEBUG=-O0",
                    "-DCMAKE_CXX_FLAGS=-ffunction-sections -fno-inline -fkeep-inline-functions",
                    f"-DCMAKE_EXE_LINKER_FLAGS={drop}", f"-DCMAKE_SHARED_LINKER_FLAGS={drop}"],
                   stdout=subprocess.DEVNULL, check=True)
    jobs = os.environ.get("JOBS", str(os.cpu_count()))
    subprocess.run(["cmake", "--build", BUILD, "-j", jobs, "--target", *PROGRAMS],
                   stdout=sys.stderr, check=True)


def functions(files, kinds="tTwW"):
    """(class, name, arguments) of each."""
    names = subprocess.run(["nm", "--demangle", "--defined-only", *files], stdout=subprocess.PIPE, check=True, text=True)
    for kind, scope, name, arguments in FUNCTION.findall(names.stdout):
        if kind in kinds and scope.split("::")[-1] != name:
            yield scope, name, re.sub(r" \[clone .*", "", arguments)


def words(*folders, pattern=r"\w+"):
    files = [file for folder in folders for file in (ROOT / folder).rglob("*") if file.suffix in (".h", ".cpp")]
    return {word for file in files for word in re.findall(pattern, file.read_text())}


def declarations():
    """(class, name, text) of what looks like a function in a header, up to its body."""
    for header in (ROOT / "src").rglob("*.h"):
        lines = header.read_text().splitlines()
        scopes = []  # indentation, name, whether a namespace
        for number, line in enumerate(lines):
            code = line.lstrip()
            if not code or re.match(r"//|#|public:|protected:|private:", code):
                continue
            indent = len(line) - len(code)
            while scopes and indent <= scopes[-1][0] and not scopes[-1][2]:
                scopes.pop()
            if code.startswith("}  // namespace"):
                scopes.pop()
            elif scope := SCOPE.match(code):
                scopes.append((indent, scope[1], code.startswith("namespace")))
            elif scopes and (name := re.search(r"(?<![\w.>~])(\w+)\(", code)):
                end = next((end for end in range(number, len(lines)) if re.search("[;{}]( *//.*)?$", lines[end])), number)
                yield scopes[-1][1], name[1], "\n".join(lines[number:end + 1])


def components():
    """Those that no template names and no other code uses."""
    templates = [file.read_text() for file in (ROOT / "assets").rglob("*.json") if "Spare" not in file.parts]
    named = set(re.findall(r'"type": "(\w+)"', "".join(templates)))
    sources = {file: file.read_text() for file in (ROOT / "src").rglob("*.[hc]*")
               if not {"spare", "engine", "tools"} & set(file.parts)}
    for file, text in sources.items():
        for name in set(re.findall(r"REGISTER_COMPONENT\((\w+)", text)) - named:
            use = re.compile(rf"\b{name}\b"), re.compile(rf"public {name}\b")
            if not any(use[other.stem == file.stem].search(code) for other, code in sources.items()):
                yield name


def main():
    build()
    used = set(functions([*(BUILD / name for name in PROGRAMS), BUILD / "libNativePlugin.so"]))
    objects = [file for file in BUILD.rglob("*.o") if "spare" not in str(file.relative_to(BUILD))]
    kept = {(scope, name) for scope, name, text in declarations()
            if re.search("// (spare|for tests)", text) or ACCESSOR.search(text)}
    called = {(scope, name) for scope, name, _ in used}
    by_class = collections.defaultdict(set)
    for scope, name, arguments in set(functions(objects, "TwW")) - used:  # of the rest the compiler warns
        if (scope.split("::")[-1], name) not in kept and not scope.startswith("Vantor::Orbweave"):
            by_class[scope].add(name + arguments * ((scope, name) in called))  # arguments tell overloads apart
    tested = words("tests", "bench")
    constant = words("src", pattern=r"\bconst(?:expr|eval) [^;={(]*?(\w+)\(")  # called by the compiler
    for scope in sorted(by_class):
        rows = [row + " (tests)" * (row in tested) for row in sorted(by_class[scope]) if row.split("(")[0] not in constant]
        if rows:
            print(scope, *rows, sep="\n    ")
    for name in sorted(components()):
        print(name, "is in no template")


if __name__ == "__main__":
    main()
