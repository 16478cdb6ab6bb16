#!/usr/bin/env python3
"""Builds the models that models/ describes: all of them, or those named.

  make_models.py [pig zombie ...]
"""
import importlib
import sys
from pathlib import Path

if __name__ == "__main__":
    known = sorted(path.stem for path in (Path(__file__).parent / "models").glob("*.py"))
    for name in sys.argv[1:] or known:
        importlib.import_module("models." + name)
